#include "app/product/baloot/views/popup/TableAlert.h"

#include "app/MyApp.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Account.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"

#include <map>

namespace baloot {

struct TableAlert::Words {
    std::vector<const char*> message;
    const char* sure;
    /// Null where there is only one button.
    const char* cancel;
    bool isReminder = false;
};

namespace {

constexpr float kButtonWidth = 200;

} // namespace

const TableAlert::Words& TableAlert::wordsOf(const std::string& kind)
{
    static const std::map<std::string, Words> words{
        {"ExitRoom", {{"GAME_END_WARN_NORMAL", "LOSE_ENTRY_FEE"}, "CONFIRM", "CANCEL"}},
        {"ExitRoomRace", {{"GAME_BISAI_TUICHU"}, "CONFIRM", "CANCEL"}},
        {"MatchBegin", {{"MATCH_AFTER_TIME_BEGIN"}, "PLAY_MATCH", "CANCEL", true}},
        {"MatchBeginAtTable", {{"MATCH_AFTER_TIME_BEGIN", "LOSE_ENTRY_FEE"}, "PLAY_MATCH", "CANCEL", true}},
        {"Warning", {{"WARNING"}, "RETURN", nullptr}},
    };
    return words.at(kind);
}

TableAlert::TableAlert(std::string kind, long long seconds) : kind_(std::move(kind)), left_(seconds) {}

void TableAlert::onEnter()
{
    Node* layout = add(Layout::loadPopup("layout/baloot/Layer_Balood_Alert_Exit_Game.csb"));
    panel_ = layout->find("Alert_Exit_Game");
    panel_->find("ribbon")->setVisible(false);
    const bool isReminder = wordsOf(kind_).isReminder;
    layout->find("hero_leave")->setVisible(!isReminder);
    layout->find("hero_match")->setVisible(isReminder);
    showButtons(wordsOf(kind_));
    showMessage();
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { onSecond(); });
    if (isReminder)
        GameEvent::addEventListener(Account::NEW_MATCH_INFO, *this,
                                    [this](const Event&) { left_ = app->userData->of<Account>().secondsToMatch(); });
}

bool TableAlert::isPastime() const
{
    return wordsOf(kind_).isReminder;
}

void TableAlert::showButtons(const Words& words)
{
    showButton("btn_sure", words.sure, Sure);
    for (const char* name : {"btn_cancel", "btn_exit"})
        if (Node* button = panel_->find(name))
            button->setVisible(words.cancel);
    if (words.cancel) {
        showButton("btn_cancel", words.cancel, Cancel);
        addClickEventListener(panel_->find("btn_exit"), [this] { onClickHandle(Cancel); });
    } else {
        Node* sure = panel_->find("btn_sure");
        sure->setPosition(panel_->size().width / 2, sure->position().y);
    }
}

void TableAlert::showButton(const char* name, const std::string& key, Answer answer)
{
    showText(*panel_, name, BalootConfigHelp::getTip(key), kButtonWidth);
    addClickEventListener(panel_->find(name), [this, answer] { onClickHandle(answer); });
}

void TableAlert::showMessage()
{
    std::string message;
    for (const char* key : wordsOf(kind_).message)
        message += BalootConfigHelp::getTip(key);
    showText(*panel_, "ttf_content", fillMarkers(message, {{"value", serverFormatNumber1(left_)}}));
}

void TableAlert::onSecond()
{
    if (!wordsOf(kind_).isReminder)
        return;
    if (--left_ <= 0)
        return remove();
    showMessage();
}

} // namespace baloot
