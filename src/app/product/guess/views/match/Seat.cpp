#include "app/product/guess/views/match/Seat.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace guess {

namespace {

constexpr Size kFinger{100, 130};
/// The width of a seat.
constexpr float kPitch = 104;
constexpr float kSeatNameWidth = 72, kSexWidth = 24;
constexpr float kTextAt = 53, kMargin = 20;
constexpr float kLongestGuess = 300;
constexpr float kGuessShows = 4; // seconds
constexpr int kAboveOthers = 3;

} // namespace

Seat::Seat(Node& node, int number) : number(number), node_(node), wrongAt_(node.find("error_answer")->position().y)
{
    node.fitToScreen(
        [&node] { node.setScale(std::min(1.0f, node.parent()->size().width / (GameUser::kSeats * kPitch))); });
}

void Seat::onTap(std::function<void()> callback)
{
    auto* finger = node_.add<Node>();
    finger->setSize(kFinger);
    finger->setAnchor({0.5f, 0.6f});
    addClickEventListener(finger, std::move(callback));
}

void Seat::show(PlayerInfo* player)
{
    player_ = player;
    for (const char* sign : {"empty_seat", "sit_down", "head_box_my", "head_box_other"})
        setShown(sign, false);
    setShown("name_bg", player != nullptr);
    if (!player) {
        node_.find("head_node")->removeChildren();
        shownId_ = 0;
        setShown("score_bg", false);
        showReady(false);
        return clearMarks();
    }
    node_.find<Sprite>("img_sex")->setPicture(player->sex == 1 ? "#draw_hall_nan.png" : "#draw_hall_nv.png");
    auto* name = node_.find<Label>("text_name");
    name->setFont("");
    showFitting(*name, player->nickname, kSeatNameWidth);
    Node& plate = *node_.find("name_bg");
    // Centres the name together with the sign for the sex.
    const float beside = (kSexWidth - name->size().width) / 2;
    plate.setPosition((UserData::isArLanguage() ? -beside : beside) - name->position().x, plate.position().y);
    setShown(player->isMine() ? "head_box_my" : "head_box_other", true);
    if (std::exchange(shownId_, player->playerId) != player->playerId ||
        std::exchange(shownIcon_, player->getIcon()) != player->getIcon())
        showPlayerInSlot(node_, player->playerId, player->getIcon());
}

void Seat::showEmpty(Empty empty)
{
    setShown("sit_down", empty == Empty::Free);
    setShown("empty_seat", empty == Empty::Closed);
}

// ---- Marks

void Seat::showReady(bool ready)
{
    setShown("img_ready", ready);
}

void Seat::showAway(bool away)
{
    setShown("img_away", away);
}

void Seat::showDrawing(bool drawing)
{
    setShown("img_drawing", drawing);
}

void Seat::showScore(bool shown)
{
    setShown("score_bg", shown && player_);
    if (player_)
        node_.find<Label>("text_score")->setText(std::to_string(player_->sum_score));
}

void Seat::clearAnswers()
{
    node_.find("error_answer")->stopActions();
    for (const char* mark : {"first_answer", "other_answer", "error_answer", "img_drawing"})
        setShown(mark, false);
}

void Seat::clearMarks()
{
    clearAnswers();
    setShown("operator_settlement", false);
}

void Seat::showPoints(Mark mark)
{
    clearMarks();
    const char* name = mark == Mark::First   ? "first_answer"
                       : mark == Mark::Right ? "other_answer"
                                             : "operator_settlement";
    setShown(name, true);
    points_ = node_.find(name)->find("points");
    points_->find<Label>("text_answer")->setText("+" + std::to_string(player_->cur_score));
    showScore();
}

void Seat::bringPoints()
{
    constexpr float kLarger = 1.7f, kAbove = 34;
    constexpr float kGrows = 0.25f, kIsRead = 0.5f, kFalls = 0.2f; // seconds
    node_.setZ(kAboveOthers);
    points_->setPosition(points_->position() + Vec2{0, kAbove});
    points_->setScale(0);
    points_->run(sequence(ease(Ease::BackOut, scaleTo(kGrows, kLarger)), wait(kIsRead),
                          together(ease(Ease::QuadIn, moveBy(kFalls, {0, -kAbove})), scaleTo(kFalls, 1)), call([this] {
                              node_.setZ(0);
                              hop(face());
                          })));
}

/// The newest wrong guess lies above all others.
void Seat::showWrong(const std::string& guess)
{
    node_.setZ(0);
    node_.setZ(1);
    auto* bubble = node_.find<NineSlice>("error_answer");
    auto* text = bubble->find<Label>("text_answer");
    text->setFont("");
    showFitting(*text, guess, kLongestGuess);
    const float width = kTextAt + text->size().width + kMargin;
    bubble->setSize({width, bubble->size().height});
    const float x = node_.toScreen({0, 0}).x, screen = node_.parent()->size().width;
    const float half = width / 2 * node_.scaleX() + 4;
    const float shift = (std::clamp(x, half, std::max(half, screen - half)) - x) / node_.scaleX();
    bubble->setPosition(shift, wrongAt_);
    bubble->find("img_arrow")->setPosition(width / 2 - shift, bubble->find("img_arrow")->position().y);
    bubble->setVisible(true);
    bubble->stopActions();
    bubble->run(sequence(wait(kGuessShows), ::hide()));
}

Rect Seat::wrongArea() const
{
    const Node& bubble = *node_.find("error_answer");
    const Vec2 corner = bubble.toScreen({0, 0});
    const Size size = bubble.size();
    return bubble.visible() ? Rect{corner.x, corner.y, size.width * node_.scaleX(), size.height * node_.scaleY()}
                            : Rect();
}

void Seat::lowerWrong()
{
    Node& bubble = *node_.find("error_answer");
    bubble.setPosition(bubble.position() - Vec2{0, bubble.size().height});
}

} // namespace guess
