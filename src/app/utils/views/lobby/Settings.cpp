#include "app/utils/views/lobby/Settings.h"

#include "app/Platform.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/LanguageChoice.h"
#include "app/utils/views/lobby/Rules.h"
#include "config/Config.h"
#include "engine/base/Errors.h"
#include "engine/io/Preferences.h"
#include "engine/ui/CheckBox.h"
#include "engine/ui/ListView.h"

namespace {

constexpr float kAroundRows = 284, kRow = 144;
constexpr float kSettingsCaptionWidth = 300, kEntryWidth = 138;

} // namespace

void Settings::onEnter()
{
    build();
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) {
        removeChildren();
        build();
    });
}

void Settings::build()
{
    LobbyPopup::open(LobbyStyle::layout("Settings"), "bg", "btn_back", [this] { notify(onOpened); });
    say("title_ttf", "SETTINGS");
    part<ListView>("list").removeChildren();
    for (const SettingsStyle::Switch& each : style_.switches)
        addSwitch(each);
    if (!style_.rules.empty())
        addRules();
    const size_t rows = part("list").childCount();
    panel().setSize({panel().size().width, kAroundRows + kRow * float(rows)});
    connectFoot();
}

Node& Settings::addRow(const std::string& layout, const std::string& caption)
{
    Node* row = part<ListView>("list").add(Layout::loadNode("layout/lobby/" + layout + ".csb"));
    showText(*row, "ttf", LobbyStyle::text(caption), kSettingsCaptionWidth);
    return *row;
}

void Settings::addSwitch(const SettingsStyle::Switch& it)
{
    Node& row = addRow("SettingsRow", it.caption);
    row.find<Sprite>("sign")->setPicture("#lobby_set_" + it.sign + ".png");
    auto* box = row.find<CheckBox>("check");
    if (UserData::isArLanguage()) {
        box->setPicture("#lobby_switch_off_ar.png");
        box->setTickPicture("#lobby_switch_on_ar.png");
    }
    box->setTicked(Preferences::flag(it.key, true));
    box->onChange = [this, it](bool on) {
        style_.click();
        Preferences::setFlag(it.key, on);
        if (it.changed)
            it.changed(on);
    };
}

void Settings::addRules()
{
    addClickEventListener(&addRow("SettingsLink", style_.rules), [this] { Rules::open(*this); });
}

void Settings::connectFoot()
{
    const bool isHelpful = !style_.help.empty();
    Node& language = part("btn_language");
    Node& help = part("btn_help");
    showText(language, "ttf", LobbyStyle::text("LANGUAGE"), kEntryWidth);
    click("btn_language", [this] { LanguageChoice::open(*this); });
    help.setVisible(isHelpful);
    if (!isHelpful)
        return language.setPosition(panel().size().width / 2, language.position().y);
    showText(help, "ttf", LobbyStyle::text("HELP"), kEntryWidth);
    click("btn_help", [this] { Platform::openBrowser(LobbyStyle::text(style_.help), config.HELP_URL); });
}
