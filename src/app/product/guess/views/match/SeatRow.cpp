#include "app/product/guess/views/match/SeatRow.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace guess {

namespace {

constexpr double kBetweenMarks = 1; // seconds

} // namespace

SeatRow::SeatRow(const GameUser& room, const Node& layout, std::function<void(const Seat&)> onTap) : room_(room)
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
            seat.showEmpty(isWaiting && !room_.getSeatedMe() ? Seat::Empty::Free : Seat::Empty::Closed);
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

// ---- Marks

void SeatRow::endAnswers()
{
    stopActions();
    nextMark_ = 0;
    while (!waiting_.empty())
        markNext();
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
    refresh(); // the last marks have brought the points back
}

void SeatRow::showTurn()
{
    if (Seat* drawer = of(room_.operatorId))
        drawer->showDrawing(true);
    for (const long long id : room_.rightPlayerList)
        if (Seat* seat = of(id))
            seat->showPoints(id == room_.rightPlayerList.front() ? Seat::Mark::First : Seat::Mark::Right);
    if (!hasToldOwn_ && room_.hasGuessed(room_.playerId))
        tellOwn(); // he was away when the answer came
}

void SeatRow::showAnswer(const Answer& answer)
{
    const bool isDrawers = answer.playerId == room_.operatorId;
    if (answer.playerId == room_.playerId)
        return mark(answer, isDrawers); // he waits for it
    const double now = Stage::get().time();
    nextMark_ = std::max(now, nextMark_) + kBetweenMarks;
    waiting_.push_back({answer, isDrawers});
    delayCallBack(this, float(nextMark_ - now), [this] { markNext(); });
}

void SeatRow::markNext()
{
    const Waiting next = waiting_.front();
    waiting_.pop_front();
    mark(next.answer, next.isDrawers);
}

void SeatRow::mark(const Answer& answer, bool isDrawers)
{
    Seat* seat = of(answer.playerId);
    if (!seat)
        return;
    if (isDrawers)
        return seat->showPoints(Seat::Mark::Drawer);
    playGuessEffect(answer.isRight ? "guess_answer_right" : "guess_answer_worng");
    if (!answer.isRight)
        return showWrong(*seat, answer.detail);
    seat->showPoints(answer.detail == "1" ? Seat::Mark::First : Seat::Mark::Right);
    if (answer.playerId == room_.playerId && !hasToldOwn_)
        tellOwn();
}

void SeatRow::tellOwn()
{
    hasToldOwn_ = true;
    AlertView::show({"", GuessConfigHelp::getTip("GUESS_RIGHT")}, AlertView::Toast);
}

/// Below those of the neighbours, which can still be read.
void SeatRow::showWrong(Seat& seat, const std::string& guess)
{
    seat.showWrong(guess);
    const auto covers = [&](const Seat& other) {
        return &other != &seat && other.wrongArea().intersects(seat.wrongArea());
    };
    while (std::any_of(seats_.begin(), seats_.end(), covers))
        seat.lowerWrong();
}

} // namespace guess
