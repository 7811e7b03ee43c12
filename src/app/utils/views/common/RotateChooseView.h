#pragma once

#include "engine/layout/LayoutFile.h"
#include "engine/scene/Node.h"

#include <array>
#include <functional>

/// Three cards of which one stands in front, the others small and pale at its sides. A tap on any of them chooses it; a
/// swipe brings the next one to the front. The first to the third have the tags 6001 to 6003, wherever they stand.
class RotateChooseView : public Node {
public:
    struct Card {
        Ref<Node> view;
        std::function<void()> onChoose;
    };
    /// `cards` are in reading order, and the second one begins in front. Their views become children of this one.
    explicit RotateChooseView(std::array<Card, 3> cards) : cards_(std::move(cards)) {}

    /// Brings the next card to the front, from the left or from the right. Does nothing while the cards are turning.
    void turn(bool fromLeft, std::function<void()> onDone = nullptr);
    /// Lets the cards pass by, until the third stands in front. A tap or a swipe stops them, and chooses nothing.
    void spin();
    Node& front() const { return *cards_[front_].view; }

    bool canTurn = true;

    static constexpr int kFirstTag = 6001;

protected:
    void onEnter() override;

private:
    void place();
    void listen();
    void turnOn(int turns);
    bool covers(Vec2 point) const;
    void follow(const Touch& touch);
    static void tint(Node& card, float seconds, bool isInFront);

    const std::array<Card, 3> cards_;
    bool isFromRight_ = false;
    size_t front_ = 1;
    bool isTurning_ = false;
    bool isSpinning_ = false;
    bool hasTurned_ = false; // whether the finger that is down has already turned the cards
};
