#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/product/guess/views/canvas/WatcherButtons.h"
#include "app/product/guess/views/match/Presents.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/MatchScene.h"

class JudgeChat;

namespace guess {

class Lounge;
class RoundPicture;
class Seat;
class SeatRow;
class SketchPage;
class StageBar;
class TalkBar;
class WordPanel;

/// The scene of draw-and-guess, from the login until the player leaves: one game after the other.
class DrawGameScene : public MatchOf<GameUser> {
public:
    explicit DrawGameScene(const GameEntryArgs& args);
    ~DrawGameScene() override;

    bool isAsked() const override;

protected:
    void onEnter() override;
    void leadOut() override;
    void tellRefusal(int status) override;
    void showRoom() override;
    Node* shownResult() const override { return settlement_.get(); }

private:
    void buildViews();
    void listenToRoom();

    // ---- Who comes and goes
    void tellAbsence(const Absence& absence);
    void greet();
    void onSeatTapped(const Seat& seat);
    void showReadiness(const Readiness& readiness);
    void showSeatAnswer(const SeatAnswer& answer);
    void showBegin(const Begin& begin);
    void showDeparture(const PersonLeft& left);
    void offerGold();
    void awaitGold(long long before);
    void awaitPayment(long long before);
    void askWhetherToLeave();

    // ---- The turn
    void showStage();
    void showWaiting();
    void showChoice();
    void showDrawing();
    void showPicture();
    /// The seconds until the next game begins, or 0 if that is not known.
    double untilNext() const;
    void showRanking(const Ranking& ranking);
    void tellRanking(const Ranking& ranking);
    void makeRoomToTalk();
    void showOffer(const WordOffer& offer);
    void showWords();
    void showAnswer(const Answer& answer);
    void showHint();
    void openPage();
    WatcherButtons::Actions watcherActions();
    bool hasToGuess() const;

    // ---- The talk
    void hear(const JudgeLine& line);
    void urge();
    void judge(int code, const std::vector<json>& values);
    void tellWhyNothing(Guessers guessers);
    bool mayTalk() const;

    // ---- Gifts and pictures
    std::optional<MatchGifts::Seat> findFace(long long playerId) const;
    void showGift(const Gift& gift);
    void showEgg(const Gift& egg);
    void showCard(long long playerId);
    void keepPicture(bool share);

    StageBar* bar_ = nullptr;
    SeatRow* seats_ = nullptr;
    JudgeChat* chat_ = nullptr;
    Lounge* lounge_ = nullptr;
    TalkBar* talk_ = nullptr;
    WordPanel* words_ = nullptr;
    Ref<SketchPage> page_;
    Ref<RoundPicture> roundPicture_;
    ActionRun pictureComes_;
    Ref<Node> settlement_;
    Ref<Node> card_;
    Ref<Node> urging_;  // the notice to choose a word
    Ref<Node> removed_; // asks a player who was removed where to go
    long long cardOf_ = 0;
    Presents presents_{*this, *room_, [this](long long playerId) { return findFace(playerId); },
                       [this](const Gift& gift) { showGift(gift); }};
    Invitations invitations_;
    bool hasShaken_ = false; // the phone has vibrated for the first choice of words in this game
    bool hasJudged_ = false;
    bool looksOn_ = false; // whether the player had no seat when greet() last ran
    std::string toldAnswer_;
    bool hasToldRanking_ = false;
    bool hasChallenged_ = false;
};

} // namespace guess
