#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "packages/mvc/ViewBase.h"

namespace yahtzee {

class Board;

/// The first match, which the player always wins: their dice fall as a script wants it, and hints say what to touch.
/// There is no server: the scene makes the messages that one would send.
class TutorialScene : public ViewBase {
public:
    TutorialScene();

    bool isOnline() const override { return false; }
    bool isMatch() const override { return true; }
    bool isAsked() const override { return room_->isMyTurn() && !room_->isOver(); }

protected:
    void onEnter() override;

private:
    template <class Message> void hear(const Message& message);
    /// Calls `next` so many seconds after all messages have been played.
    void then(float seconds, std::function<void()> next);

    void startRound();
    void startRoundSoon();
    void offerRoll();
    void roll();
    void offerDice();
    void offerCategory();
    void score(int category);
    void playOpponent();

    void showBottle();
    void showThreat();
    void flee();
    void showResult();

    void say(const std::string& number, int petId = 0);
    void point(Node& target, bool fromAbove);
    void shake(Node& target);
    void removeHints();
    void removeArrows();
    void awaitTouch(std::function<void()> next);

    const std::shared_ptr<GameUser> room_;
    Board* board_ = nullptr;
    Node* hints_ = nullptr;
    size_t round_ = 0;
    size_t roll_ = 0;
    Ref<Node> words_;
    std::vector<Ref<Node>> arrows_;
    std::vector<std::pair<Node*, ActionRun>> shaking_;
};

} // namespace yahtzee
