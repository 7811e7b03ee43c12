#include "app/product/guess/views/match/SeatRow.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/Sounds.h"
#include "engine/base/Errors.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>
#include <utility>

namespace guess {

namespace {

constexpr float kBetweenGuesses = 1; // seconds
constexpr float kCheerWidth = 330;

} // namespace

SeatRow::SeatRow(const GameUser& room, const Node& layout, std::function<void(const Seat&)> onTap)
    : room_(room), cheer_(*layout.find("right_bg"))
{
    for (int number = 1; number <= GameUser::kSeats; ++number)
        seats_.emplace_back(*layout.find("playerNode" + std::to_string(number)), number);
    for (Seat& seat : seats_)
        seat.onTap([&seat, onTap] { notify(onTap, seat); });
}

void SeatRow::refresh()
{
    const bool isWaiting = room_.room_state == 0;
    for (Seat& seat : seats_) {
        auto* player = static_cast<PlayerInfo*>(room_.getPlayerBySeatId(seat.number));
        seat.show(player);
        seat.showReady(player && isWaiting && player->isReady);
        seat.showAway(player && room_.isAway(player->playerId));
        if (!player)
            seat.showEmpty(isWaiting && room_.getViewerInfo(room_.playerId) ? Seat::Empty::Free : Seat::Empty::Closed);
        else
            seat.showScore(!isWaiting);
    }
}

Seat* SeatRow::of(long long playerId)
{
    for (Seat& seat : seats_)
        if (seat.player() && seat.player()->playerId == playerId)
            return &seat;
    return nullptr;
}

void SeatRow::endAnswers()
{
    next_.stop();
    for (const Answer& answer : std::exchange(waiting_, {}))
        showWrong(answer);
}

void SeatRow::clearAnswers()
{
    endAnswers();
    hasToldOwn_ = false;
    for (Seat& seat : seats_)
        seat.clearAnswers();
}

void SeatRow::clearMarks()
{
    endAnswers();
    for (Seat& seat : seats_)
        seat.clearMarks();
    refresh(); // between games, hides the scores
}

void SeatRow::showTurn()
{
    if (Seat* drawer = of(room_.operatorId))
        drawer->showDrawing(true);
    for (const long long id : room_.rightPlayerList)
        if (Seat* seat = of(id))
            seat->showPoints(id == room_.rightPlayerList.front() ? Seat::Mark::First : Seat::Mark::Right);
    if (room_.hasGuessed(room_.playerId))
        tellOwn(); // the player was away when the answer came
}

void SeatRow::showAnswer(const Answer& answer)
{
    const auto older = std::find_if(waiting_.begin(), waiting_.end(),
                                    [&](const Answer& other) { return other.playerId == answer.playerId; });
    const bool canWait = answer.isRight != 1 && answer.playerId != room_.playerId;
    if (canWait && older != waiting_.end()) {
        *older = answer;
    } else if (canWait) {
        waiting_.push_back(answer);
        if (!next_.running())
            awaitNext();
    } else {
        if (older != waiting_.end())
            waiting_.erase(older);
        mark(answer);
    }
}

void SeatRow::awaitNext()
{
    next_ = delayCallBack(this, kBetweenGuesses, [this] {
        if (waiting_.empty())
            return; // whoever guessed has found the word meanwhile
        const Answer next = waiting_.front();
        waiting_.pop_front();
        mark(next);
        if (!waiting_.empty())
            awaitNext();
    });
}

void SeatRow::mark(const Answer& answer)
{
    Seat* seat = of(answer.playerId);
    if (!seat)
        return;
    if (answer.playerId == room_.operatorId)
        return seat->showPoints(Seat::Mark::Drawer);
    playGuessEffect(answer.isRight == 1 ? "guess_answer_right" : "guess_answer_worng");
    if (answer.isRight != 1)
        return showWrong(answer);
    seat->showPoints(answer.detail == "1" ? Seat::Mark::First : Seat::Mark::Right);
    if (room_.isDrawer())
        thankDrawer(*seat);
    else if (answer.playerId == room_.playerId)
        tellOwn();
}

/// Sends the player a star from whoever has understood their drawing.
void SeatRow::thankDrawer(Seat& guesser)
{
    constexpr float kStar = 0.8f, kArc = 50;
    constexpr float kGrows = 0.25f, kFlies = 0.6f; // seconds
    hop(guesser.face());
    Seat* drawer = of(room_.playerId);
    if (!drawer)
        return;
    const Vec2 start = cheer_.toLocal(guesser.position()), way = cheer_.toLocal(drawer->position()) - start;
    auto* star = cheer_.add<Sprite>("#guess_right_star.png");
    star->setPosition(start);
    star->setScale(0);
    star->run(sequence(ease(Ease::BackOut, scaleTo(kGrows, kStar)),
                       together(jumpBy(kFlies, way, kArc), rotateBy(kFlies, way.x < 0 ? -360 : 360)),
                       call([drawer] { hop(drawer->face()); }), removeSelf()));
}

void SeatRow::tellOwn()
{
    constexpr float kWatchingWidth = 390;
    if (std::exchange(hasToldOwn_, true))
        return;
    auto* words = cheer_.add<Puppet>("guess_sd/animate/right/right.ExportJson");
    showText(*words, "text", GuessConfigHelp::getTip("GUESS_RIGHT"), kCheerWidth);
    showText(*words, "text_watching", GuessConfigHelp::getTip("GUESS_COUNTS_LATER"), kWatchingWidth);
    words->removeWhenOver();
    words->play(1);
    Seat* seat = of(room_.playerId);
    words->find("watching")->setVisible(!seat);
    if (seat)
        seat->bringPoints();
}

void SeatRow::showWrong(const Answer& answer)
{
    Seat* seat = of(answer.playerId);
    if (!seat)
        return;
    seat->showWrong(answer.detail);
    const auto covers = [&](const Seat& other) {
        return &other != seat && other.wrongArea().intersects(seat->wrongArea());
    };
    while (std::any_of(seats_.begin(), seats_.end(), covers))
        seat->lowerWrong();
}

} // namespace guess
