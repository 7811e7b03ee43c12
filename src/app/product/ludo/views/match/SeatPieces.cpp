#include "app/product/ludo/views/match/SeatPieces.h"

#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Sounds.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kStepSeconds = 0.18f;
constexpr float kCapturedSpeed = 600; // points a second
constexpr float kReturnSpeed = 500;
constexpr float kLongestReturn = 0.5f;

/// Returns the steps over which a piece walks to `to`. If `distance` does not lead there, returns only `to`: the piece
/// then gets there in one leap.
std::vector<int> wayTo(int to, int from, int distance)
{
    std::vector<int> way = Board::walk(from, distance, to == from + distance);
    return !way.empty() && way.back() == to ? way : std::vector<int>{to};
}

} // namespace

SeatPieces::SeatPieces(const GameUser& room, Grids& grids, Node& board, int viewSeat)
    : room_(room), grids_(grids), board_(board), viewSeat_(viewSeat)
{
}

void SeatPieces::show(const PlayerInfo& player)
{
    clear();
    player_ = &player;
    steps_ = player.pieceSteps;
    for (int id = 0; id < 4; ++id) {
        const int cell = getCell(steps_[size_t(id)], id);
        grids_.add(cell, *add(id));
        grids_.arrange(cell);
    }
    refreshImpassable();
    setMovable(movable_, isMine_);
}

CardsNode* SeatPieces::add(int id)
{
    CardsNode* piece = board_.add<CardsNode>(player_->seatId, viewSeat_, id);
    piece->func_click = [this, piece] {
        if (onTouched)
            onTouched(*piece);
    };
    if (viewSeat_ == 1 && id < 2)
        piece->setTag(id ? GuideAnchorTags::SecondPiece : GuideAnchorTags::FirstPiece);
    pieces_[id] = piece;
    return piece;
}

void SeatPieces::clear()
{
    KW::remove(impassable_);
    for (const Ref<CardsNode>& piece : pieces_) {
        if (!piece)
            continue;
        const int cell = grids_.getCell(*piece);
        piece->remove();
        grids_.arrange(cell);
    }
}

CardsNode* SeatPieces::find(int id) const
{
    return id >= 0 && id < 4 ? pieces_[id].get() : nullptr;
}

Vec2 SeatPieces::getScreenPosition(int id) const
{
    const CardsNode* piece = find(id);
    return board_.toScreen(piece ? piece->position() : Vec2());
}

int SeatPieces::getCell(int step, int id) const
{
    return step == RoadType::BASE_STEP ? BoardPicture::getBaseCell(viewSeat_, id)
                                       : BoardPicture::getCell(viewSeat_, step);
}

void SeatPieces::setMovable(const Pieces& movable, bool mine)
{
    movable_ = movable;
    isMine_ = mine;
    for (const Ref<CardsNode>& piece : pieces_)
        if (piece)
            piece->refreshStateRequest(std::count(movable.begin(), movable.end(), piece->id) > 0, mine);
}

void SeatPieces::move(const MoveRow& move, Done done)
{
    setMovable({});
    std::vector<CardsNode*> moving;
    for (int id : move.pieces)
        if (CardsNode* piece = find(id))
            moving.push_back(piece);
    if (moving.empty() || !player_)
        return done();

    const int from = steps_[size_t(moving[0]->id)];
    if (from == move.step)
        return done();
    const int distance = move.value / (moving.size() == 2 ? 2 : 1);
    const std::vector<int> steps = wayTo(move.step, from, distance);
    for (CardsNode* piece : moving) {
        steps_[size_t(piece->id)] = move.step;
        grids_.remove(*piece);
    }
    grids_.makeRoom(getCell(from, moving[0]->id));

    const bool captures = move.hasCaptured();
    for (CardsNode* piece : moving) {
        const bool isLast = piece == moving.back();
        walk(*piece, steps, isLast, [this, piece, isLast, captures, cell = getCell(steps.back(), 0), done] {
            grids_.add(cell, *piece);
            if (!isLast)
                return;
            if (!captures)
                grids_.makeRoom(cell);
            done();
        });
    }
}

void SeatPieces::walk(CardsNode& piece, const std::vector<int>& steps, bool sounds, Done done)
{
    constexpr int kWalkingZ = 200;
    const bool leavesBase = player_ && steps.size() == 1 && steps[0] == RoadType::START_STEP;
    const float seconds = leavesBase ? 0.1f : kStepSeconds;
    const float scale = piece.scale();
    piece.stopActions();
    piece.showPair(false);
    piece.setScale(1);
    piece.slideFrom(piece.position(), scale);
    piece.hop(int(steps.size()), seconds);
    piece.setZ(viewSeat_ == 1 ? kWalkingZ + 1 : kWalkingZ);
    std::vector<Action> way;
    Vec2 from = piece.position();
    for (int step : steps) {
        const Vec2 to = BoardPicture::getPos(getCell(step, piece.id));
        if (sounds)
            way.push_back(call([] { playLudoEffect("sound/ludo/token_move.mp3"); }));
        way.push_back(moveBy(seconds, to - from));
        way.push_back(place(to));
        from = to;
    }
    if (sounds)
        way.push_back(call([] { playLudoEffect("sound/ludo/token_land.mp3"); }));
    way.push_back(call(done));
    piece.run(sequence(std::move(way)));
}

void SeatPieces::sendBack(const Pieces& captured)
{
    for (int id : captured) {
        CardsNode* piece = find(id);
        if (!piece || !player_)
            continue;
        const int cell = grids_.getCell(*piece);
        steps_[size_t(id)] = RoadType::BASE_STEP;
        piece->showPair(false);
        piece->setScale(0.8f);
        piece->run(sequence(scaleTo(0.1f, 1), scaleTo(0.1f, 0.8f)));
        flyToBase(*piece, 0.4f, kCapturedSpeed);
        grids_.makeRoom(cell);
    }
}

void SeatPieces::returnToBase()
{
    if (!player_)
        return;
    for (const Ref<CardsNode>& piece : pieces_) {
        if (!piece || player_->pieceSteps[size_t(piece->id)] != RoadType::BASE_STEP)
            continue;
        const int cell = grids_.getCell(*piece);
        if (cell == BoardPicture::getBaseCell(viewSeat_, piece->id))
            continue;
        steps_[size_t(piece->id)] = RoadType::BASE_STEP;
        piece->stopActions();
        flyToBase(*piece, 0, kReturnSpeed);
        grids_.makeRoom(cell);
    }
}

void SeatPieces::flyToBase(CardsNode& piece, float delay, float pointsPerSecond)
{
    const int cell = BoardPicture::getBaseCell(viewSeat_, piece.id);
    const Vec2 base = BoardPicture::getPos(cell);
    float seconds = piece.position().distance(base) / pointsPerSecond;
    if (delay == 0)
        seconds = std::min(seconds, kLongestReturn);
    grids_.add(cell, piece);
    piece.run(sequence(wait(delay), call([&piece, seconds] { piece.hop(1, seconds); }),
                       together(moveTo(seconds, base), scaleTo(seconds, 1)), place(base)));
}

void SeatPieces::refreshImpassable()
{
    KW::remove(impassable_);
    if (!player_ || player_->captures > 0 || (room_.getMode() != Master && room_.getMode() != Quick))
        return;
    auto* barrier = board_.add<Sprite>("#icon_impassable.png");
    barrier->setPosition(BoardPicture::getPos(BoardPicture::getCell(viewSeat_, RoadType::LAST_TRACK_STEP + 1)));
    const TouchListenerPtr listener = addClickEventListener(barrier, [this] {
        if (onImpassableTouched)
            onImpassableTouched();
    });
    listener->canPress = nullptr; // takes no taps beside it: they are meant for pieces that walk past
    impassable_ = barrier;
}

} // namespace ludo
