#include "app/utils/views/lobby/LanguageChoice.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "engine/io/Preferences.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sheets.h"
#include "engine/ui/ListView.h"
#include "packages/mvc/AppBase.h"

namespace {

constexpr std::pair<const char*, const char*> kLanguages[] = {
    {"en", "English"}, {"cn", "汉语"}, {"ar", "العربية"}, {"tw", "漢語"}, {"in", "Bahasa"}};

} // namespace

void LanguageChoice::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("Language"), "bg", "btn_back");
    if (LobbyStyle::current().settings.closesLanguagesBeside)
        node_bg = &panel();
    say("title_ttf", "CHOOSE_LANGUAGE", kTitleWidth);
    say("btn_confirm", "CONFIRM");
    click("btn_confirm", [this] { confirm(); });
    part<ListView>("list").removeChildren();
    for (const auto& [code, name] : kLanguages)
        addRow(code, name);
    choose(LANGUAGE);
}

void LanguageChoice::addRow(const std::string& code, const std::string& name)
{
    Node* row = part<ListView>("list").add(Layout::loadNode("layout/lobby/LanguageRow.csb"));
    row->setName(code);
    row->find<Label>("ttf")->setText(name);
    row->find("tick")->setVisible(code == LANGUAGE);
    addClickEventListener(row, [this, code = code] { choose(code); });
}

void LanguageChoice::choose(const std::string& code)
{
    chosen_ = code;
    for (Node* row : part<ListView>("list").children())
        row->find("chosen")->setVisible(row->name() == code);
    allowClick(part("btn_confirm"), code != LANGUAGE);
}

void LanguageChoice::confirm()
{
    const bool turnsRound = (chosen_ == "ar") != (LANGUAGE == "ar");
    LANGUAGE = chosen_;
    Preferences::setText(kChosenLanguage, chosen_);
    HttpRpcCode::rpcChangeLanguage(LANGUAGE);
    Game::changeLanguage();
    remove();
    Sheets::exchange();
    LayoutFile::changeSides(*AppBase::getRunningScene());
    GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE, {{"isChange", turnsRound}});
}
