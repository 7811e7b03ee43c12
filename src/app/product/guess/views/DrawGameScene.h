#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/product/guess/views/match/Seat.h"
#include "app/utils/views/match/Invitations.h"
#include "app/utils/views/match/MatchGifts.h"
#include "app/utils/views/match/MatchScene.h"
#include "app/utils/views/party/StageClock.h"

#include <array>
#include <optional>

class JudgeChat;

namespace guess {

class Lounge;
class SketchPage;
class TalkBar;
class WordPanel;

/// The drawing room, from the login to the farewell: one game after the other. The room's model knows how things stand;
/// the scene shows it (see MatchScene).
class DrawGameScene : public MatchScene {
public:
    explicit DrawGameScene(const GameEntryArgs& args);
    ~DrawGameScene() override;

    void onSessionExpired() override;
    void onConnectionGivenUp() override;

protected:
    void onEnter() override;
    void onExit() override;
    json loginData() const override;
    void onRefused(int status) override;
    void showRoom() override;

private:
    void buildViews();
    void listenToRoom();

    // ---- Who is here
    void showSeats();
    void greet();
    void onSeatTapped(int seat);
    void showReadiness(const Readiness& readiness);
    void showSeatAnswer(const SeatAnswer& answer);
    void showBegin(const Begin& begin);
    void showDeparture(const PersonLeft& left);
    void leave();

    // ---- The turn
    void showStage();
    void showWaiting();
    void showChoice();
    void showDrawing();
    void showPicture();
    void showRanking(const Ranking& ranking);
    void showAnswer(const Answer& answer);
    void clearView();
    void showOffer(const WordOffer& offer);
    void say(const std::string& key);
    void showHint();
    void showTitle(const std::string& text);
    void startClock(double left, double full);
    void showTime();
    void openPage();

    // ---- The talk
    void hear(const JudgeLine& line);
    void judge(int code, const std::vector<json>& values);
    void sendText(const std::string& text);
    bool mayTalk() const;

    // ---- Gifts and pictures
    void giveQuickly(int giftId, bool isAnnounced);
    void showGift(const Gift& gift);
    void showCard(long long playerId);
    void keepPicture(bool share);
    MatchGifts::Manner giftManner();

    Seat* seatOf(long long playerId);
    template <class T = Node> T& part(const char* name) const { return *layout_->find<T>(name); }

    const std::shared_ptr<GameUser> room_;
    Node* layout_ = nullptr;
    std::vector<Seat> seats_;
    std::optional<StageClock> clock_;
    double fullTime_ = 0;
    JudgeChat* chat_ = nullptr;
    Lounge* lounge_ = nullptr;
    TalkBar* talk_ = nullptr;
    WordPanel* words_ = nullptr;
    Ref<SketchPage> page_;
    Ref<Node> roundPicture_;
    Ref<Node> settlement_;
    Ref<Node> card_;
    Ref<Node> book_; // the rules or the settings
    MatchGifts gifts_{*this, giftManner()};
    Invitations invitations_;
    std::string hintKey_;    // of the words above the page, or "" when the server has said them
    double nextMark_ = 0;    // when the next answer can show, by the time of the stage
    int stageNumber_ = 0;    // answers that still wait belong to one
    bool hasShaken_ = false; // for the words to choose from, since the last game
    bool hasJudged_ = false;
    bool hasChallenged_ = false;
};

} // namespace guess
