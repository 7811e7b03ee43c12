#include "app/product/baloot/views/popup/TableAlert.h"

#include "app/MyApp.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Account.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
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
    const bool isReminder = wordsOf(kind_).isReminder;
    layout_ = add(Layout::loadPopup(isReminder ? "layout/baloot/Reminder.csb"
                                               : "layout/baloot/Layer_Balood_Alert_Exit_Game.csb"));
    panel_ = layout_->find("Alert_Exit_Game");
    panel_->find("ribbon")->setVisible(false);
    showButtons(wordsOf(kind_));
    showMessage();
    if (!isReminder)
        return;
    showTime();
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { onSecond(); });
    GameEvent::addEventListener(Account::NEW_MATCH_INFO, *this, [this](const Event&) { followTournament(); });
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

/// Shows the message. A reminder's has a marker for the time, which stands between its two parts in large figures.
void TableAlert::showMessage()
{
    const std::string marker = "@value@", stop = ". ";
    constexpr float kWidth = 540;
    std::string message;
    for (const char* key : wordsOf(kind_).message)
        message += BalootConfigHelp::getTip(key);
    if (const size_t time = message.find(marker); time != std::string::npos) {
        showText(*layout_, "ttf_before", message.substr(0, time), kWidth);
        message.erase(0, time + marker.size());
        if (message.compare(0, stop.size(), stop) == 0) // ends the sentence, but would begin a line
            message.erase(0, stop.size());
    }
    showText(*panel_, "ttf_content", message);
}

void TableAlert::showTime() const
{
    layout_->find("time")->find<Label>("ttf")->setText(serverFormatNumber1(left_));
}

void TableAlert::onSecond()
{
    constexpr float kLarge = 1.12f, kBeat = 0.3f;
    constexpr long long kLastBeats = 10;
    if (--left_ <= 0)
        return remove();
    showTime();
    Node& time = *layout_->find("time");
    time.setScale(kLarge);
    time.run(ease(Ease::QuadOut, scaleTo(kBeat, 1)));
    if (left_ < kLastBeats && kind_ == "MatchBegin") // at a table, this sound means that the player's turn runs out
        SoundType::BALOOT_EFFECT(BalootSound::WillTimeout);
}

/// Takes the tournament's time again. Closes the reminder if the player is no longer signed up: the tournament may have
/// been cancelled.
void TableAlert::followTournament()
{
    const Account& account = app->userData->of<Account>();
    left_ = account.secondsToMatch();
    if (account.getMatchInfo("is_enroll") != 1)
        remove();
}

} // namespace baloot
