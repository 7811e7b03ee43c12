#include "app/product/ludo/views/match/GuidedSeat.h"

#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/LudoGuide.h"
#include "app/utils/common/Effects.h"
#include "app/utils/event/GameEvent.h"

#include <algorithm>

// The numbers below are points on the way through the tutorial: see LudoGuide.

namespace ludo {

namespace {

constexpr float kToRead = 5;

bool awaits(std::initializer_list<int> points)
{
    const GuideController* guide = GuideController::current();
    return guide && std::count(points.begin(), points.end(), guide->currentStep);
}

void complete(const std::vector<int>& points)
{
    if (GuideController* guide = GuideController::current())
        guide->stepManage(points);
}

} // namespace

void GuidedSeat::onEnter()
{
    PlayerOfflineNode::onEnter();
    part("side_bar").setOpacity(0); // no arrow at the die: the tutorial points with a finger
    pieces.onImpassableTouched = nullptr;
    if (viewSeat != 1)
        GameEvent::addEventListener(GameEvent::LUDO_GUIDE_STATE_13, *this, [this](const Event&) { rollDice(); });
}

bool GuidedSeat::takesTouch(int tag) const
{
    return !GuideController::isLearning() || (viewSeat == 1 && LudoGuide::pointsAt(tag));
}

void GuidedSeat::onMoment(Moment moment)
{
    const bool isOpponent = viewSeat != 1;
    switch (moment) {
    case Moment::TurnBegins:
        if (!isOpponent)
            return complete({1, 10, 15, 33, 35});
        if (awaits({7, 14, 23, 33})) // at 14 and 23, the opponent was told to roll before the turn began
            rollDice();
        return complete({7, 33});
    case Moment::RollSent: return GuideController::clearSight();
    case Moment::DieLanded: return onDieLanded();
    case Moment::PickerOpened: return onPickerOpened();
    case Moment::MoveSent: GuideController::clearSight(); return complete({4, 19, 40});
    case Moment::PieceMoved: return onPieceMoved();
    case Moment::PieceCaptured:
        if (awaits({41})) {
            complete({41});
            completeLater(kToRead, 42);
        }
    }
}

void GuidedSeat::onDieLanded()
{
    const auto roll = [this] { rollDice(); };
    if (awaits({8}))
        roll();
    else if (awaits({9}))
        movePiece(1, 6);
    else if (awaits({14}))
        movePiece(0, 1);
    else if (awaits({23, 24}))
        delayCallBack(this, 0.5f, roll);
    else if (awaits({34}))
        movePiece(1, 3);

    if (viewSeat != 1)
        complete({8, 14, 23, 24, 34});
    else if (awaits({28}))
        completeLater(1, 28);
    else
        complete({2, 3, 11, 16, 17, 26, 27, 35, 36, 37, 38, 43, 44, 45});
}

void GuidedSeat::onPickerOpened()
{
    complete({18, 29, 39, 46});
    for (int tag : {GuideAnchorTags::FirstValue, GuideAnchorTags::SecondValue})
        if (Node* value = scene_.search([tag](const Node& node) { return node.tag() == tag; }))
            value->isClickable = takesTouch(tag);
}

void GuidedSeat::onPieceMoved()
{
    if (viewSeat != 1) {
        if (awaits({9}))
            delayCallBack(this, 0.2f, [this] {
                movePiece(1, 5);
                complete({9});
            });
        return;
    }
    if (awaits({12}))
        wakeOpponentLater(13);
    if (awaits({21}))
        wakeOpponentLater(22);
    complete({5, 6, 12, 20, 21, 30, 31, 32, 47, 48, 49, 50, 51});
}

void GuidedSeat::completeLater(float seconds, int point)
{
    delayCallBack(this, seconds, [point] { complete({point}); });
}

/// Lets the opponent roll once the player has had time to read. With a touch, the player can let them roll earlier.
void GuidedSeat::wakeOpponentLater(int point)
{
    delayCallBack(this, kToRead, [point] { LudoGuide::wakeOpponent(point); });
}

} // namespace ludo
