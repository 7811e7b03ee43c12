#pragma once

#include "app/product/spy/model/GameUser.h"
#include "app/product/spy/views/match/Glass.h"
#include "app/product/spy/views/match/Judge.h"
#include "app/product/spy/views/match/Panels.h"
#include "app/product/spy/views/match/SeatView.h"
#include "app/product/spy/views/match/TableFoot.h"
#include "app/product/spy/views/match/VoiceChannel.h"
#include "app/product/spy/views/match/WritingBox.h"
#include "app/product/spy/views/result/SpyGameResult.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/MatchGifts.h"
#include "app/utils/views/match/MatchScene.h"
#include "app/utils/views/party/StageClock.h"

#include <optional>

namespace spy {

class SpyGameScene : public MatchOf<GameUser> {
public:
    using Done = EventQueue::Done;

    explicit SpyGameScene(const GameEntryArgs& args, std::string name = "SpyGameScene");

    SeatView* seatOf(long long playerId) const;
    /// Shows who looks on, or hides the list again. No button calls this yet.
    void toggleAudience();

    // ---- For the host app and shared code to call

    bool isAsked() const override { return room_->isAsked(); }

    void qelGlobalfunctionOnPause() override;
    void qelGlobalfunctionOnResume() override;
    void qelGlobalOnSpyVoiceVolume(const std::map<std::string, int>& volumes) override;
    bool onEndToQelFunc() override { return false; }

protected:
    void onEnter() override;
    void onExit() override;
    void halt() override;
    void showRoom() override;
    void tellHall(GameEntryArgs& args) override;
    Node* shownResult() const override { return result_.get(); }

private:
    // ---- Building
    void connectButtons();
    void addSeats();
    void addChat();
    void listenToRoom();
    void changeLanguage();
    void showTexts();

    void showRemaining();
    void refresh();
    void refreshPanels();

    // ---- What the server says
    void showDeparture(const party::PersonLeft& departure);
    void showBegin(const party::Begin& begin);
    void showWord(const Word& word, Done done);
    void showWordPanel(Done done);
    void showRound(const Round& round, Done done);
    void showFloorTime(long long playerId) const;
    void showSpeaker(const Speaking& turn);
    void callToSpeak();
    void showVoting(const Voting& vote);
    void showVotes();
    void showTie(const TieBreak& tie, Done done);
    void showOut(const VotedOut& out, Done done);
    void showGuessing(const Guessing& guess);
    void showGuess(const Guess& guess, Done done);
    void showResult(const Result& result);
    void tellEnd(const char* key);
    bool isTooPoor() const;

    /// Whether the messages tell what has happened while the player was away.
    bool isPast() const { return room_->isReconnection || room_->queue.isHurrying(); }
    /// Ends what the player was writing or saying for the last stage, and starts the clock of the new one. If the
    /// player has something to do in it, closes what covers the table.
    void beginStage(int seconds = 0);
    /// Shows the room with a stopped clock, and lets the next message follow. Called for stages that are past: a later
    /// message names the present one.
    void skipStage(const Done& done);
    /// Whether the writing box is already open for this stage: the server may announce a stage twice.
    bool isStillAsked() const;
    void callToWrite();
    void vibrate() const;
    void glint(Done done);
    void onSecond(int left);

    // ---- What the player does
    void chat();
    void askForWords();
    void showSpeaking(bool speaks);
    void onHead(long long playerId);
    void onExitClick();
    MatchGifts::Manner giftManner();
    Invitations::Card invitation() const;

    std::vector<SeatView*> seats_;
    std::optional<Glass> glass_;
    Ref<JudgeChat> chat_;
    std::optional<Judge> judge_;
    std::optional<StageClock> clock_;
    VoiceChannel voice_{*this, [this](bool speaks) { showSpeaking(speaks); }};
    std::optional<TableFoot> foot_;
    WritingBox textBox_{*this, [this] { refreshPanels(); }};
    MatchGifts gifts_{*this, giftManner()};
    Invitations invitations_{*this, *room_, [this] { return invitation(); }};
    WritingPanels panels_{*this, *room_};
    Ref<Node> opening_;      // shows the player's word, which the table's head leaves out meanwhile
    Ref<Node> tie_;          // shows who is tied
    Ref<Node> banner_;       // any other announcement
    Ref<Node> guesser_;      // a spy who guesses, in the lamp's light
    ActionRun verdictComes_; // from a player's exclusion until all see whether it was a spy
    Ref<SpyGameResult> result_;
    long long unbooked_ = 0; // gold that the last game has brought, until the account includes it
    Ref<Node> profile_;
    long long profileOf_ = 0;
    Ref<Node> leaving_; // asks whether to give up the game
    Ref<Node> audience_;
    int asked_ = 0;            // the stage in which the writing box was opened
    bool isBeginning_ = false; // the clock counts the seconds until the next game
    double pausedAt_ = 0;
};

} // namespace spy
