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

/// The drawing room, from the login to the farewell: one game after the other. The room's model knows how things stand;
/// the scene shows it (see MatchScene).
class DrawGameScene : public MatchOf<GameUser> {
public:
    explicit DrawGameScene(const GameEntryArgs& args);
    ~DrawGameScene() override;

    /// To choose a word, to draw it, or to guess it.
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

    // ---- Who is here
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
    void showRanking(const Ranking& ranking);
    void tellRanking(const Ranking& ranking);
    void makeRoomToTalk();
    void clearView();
    void showOffer(const WordOffer& offer);
    void showWords();
    void showHint();
    void openPage();
    WatcherButtons::Actions watcherActions();

    // ---- The talk
    void hear(const JudgeLine& line);
    void urge();
    void judge(int code, const std::vector<json>& values);
    void tellWhyNothing(Guessers guessers);
    bool mayTalk() const;

    // ---- Gifts and pictures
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
    Ref<Node> removed_; // the question where he goes then
    long long cardOf_ = 0;
    Presents presents_{*this, *room_, [this](const Gift& gift) { showGift(gift); }};
    Invitations invitations_;
    bool hasShaken_ = false; // for the words to choose from, since the last game
    bool hasJudged_ = false;
    bool looksOn_ = false;        // as far as he knows
    std::string toldAnswer_;      // in this turn
    bool hasToldRanking_ = false; // of the last game
    bool hasChallenged_ = false;
};

} // namespace guess
