#include "app/product/guess/views/canvas/SketchPage.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/views/canvas/DrawerTools.h"
#include "app/utils/common/Layout.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Random.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <utility>

namespace guess {

namespace {

constexpr float kSendSeconds = 0.5f;
/// How far a thumb that holds the phone moves: it always trembles a little, and may slip by some millimetres at first.
constexpr float kTrembles = 12, kSlips = 36;
constexpr double kRests = 1; // seconds without a move after which a finger rests; even the slowest drawer moves earlier
/// How far beside the page a finger may come down and still draw.
constexpr float kBeside = 40;
constexpr int kFrames = 15;
/// How far below the page the chat begins while the player does not draw.
constexpr float kUnderPage = 62;

/// How the page lies on the screen. On a narrow screen, nothing lies beside the page, so that it can be larger.
struct Arrangement {
    const char* layout;
    float width;
    float beside; // how far the page lies beside the screen's middle
};
Arrangement arrange(float screen)
{
    const float beside = std::min(PictureView::kPage.width, screen - 140), above = std::min(510.0f, screen - 66);
    if (above > beside)
        return {"layout/guess/Node_Guess_Draw_Narrow.csb", above, 0};
    return {"layout/guess/Node_Guess_Draw.csb", beside, 52};
}

} // namespace

void SketchPage::onEnter()
{
    fitToScreen([this] { fit(); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { hang(); });
    room_.pencil.setArea(PictureView::kPage);
    every(0, [this] { showNews(); });
    every(kSendSeconds, [this] { room_.sendStrokes(); });
}

void SketchPage::fit()
{
    const Arrangement arrangement = arrange(Stage::get().size().width);
    const float scale = arrangement.width / PictureView::kPage.width;
    setSize({arrangement.width, PictureView::kPage.height * scale});
    beside_ = arrangement.beside;
    hang();
    if (std::exchange(layoutName_, arrangement.layout) != arrangement.layout)
        build(arrangement.layout);
    layout_->setSize(size());
    page_->setSize(size());
    picture_->setScale(scale);
    picture_->setPosition(size().width / 2, size().height / 2);
}

/// Builds the view anew from a layout. No stroke is lost, since the room keeps the picture.
void SketchPage::build(const char* layout)
{
    if (tools_)
        tools_->setShown(false); // closes what the tools have opened
    removeChildren();
    layout_ = add(Layout::loadNode(layout));
    page_ = layout_->find<NineSlice>("draw_bg");
    picture_ = page_->add<PictureView>();
    tools_ = add<DrawerTools>(room_, *layout_);
    buttons_ = add<WatcherButtons>(room_, *layout_, actions_);
    listenToFinger();
    setUse(use_);
    shownPage_ = -1;
    showNews();
}

void SketchPage::hang()
{
    const float middle = UserData::isArLanguage() ? beside_ : -beside_;
    setPosition(middle - size().width / 2, -size().height);
}

float SketchPage::bottom() const
{
    return toScreen({0, use_ == Use::Drawing ? find("btn_node")->position().y : -kUnderPage}).y;
}

void SketchPage::setUse(Use use)
{
    use_ = use;
    if (use != Use::Drawing)
        room_.pencil.lift();
    if (!tools_)
        return;
    tools_->setShown(use == Use::Drawing);
    buttons_->setShown(use == Use::Watching);
}

/// Lets one finger draw. Another finger takes over if the first is only the thumb that holds the phone, and rests on
/// the page. A finger that has drawn more than a speck keeps the pencil, however long it rests.
void SketchPage::listenToFinger()
{
    const auto draw = [this](const Touch& touch) {
        if (const float step = touch.position.distance(finger_.place);
            step > kTrembles && page_->covers(touch.position))
            finger_ = {touch.position, finger_.way + step, Stage::get().time()};
        if (use_ == Use::Drawing)
            room_.pencil.moveTo(picture_->toLocal(touch.position));
    };
    TouchListener finger;
    finger.canPress = [this] { return use_ == Use::Drawing; };
    finger.began = [this, draw](const Touch& touch) {
        const Size size = page_->size();
        const Rect near{-kBeside, -kBeside, size.width + 2 * kBeside, size.height + 2 * kBeside};
        if (!near.contains(page_->toLocal(touch.position)))
            return false;
        finger_ = {touch.position};
        draw(touch);
        return true;
    };
    finger.givesWay = [this] {
        return finger_.way == 0 || (finger_.way <= kSlips && Stage::get().time() - finger_.movedAt >= kRests);
    };
    finger.moved = draw;
    finger.ended = finger.cancelled = [this](const Touch&) { room_.pencil.lift(); };
    page_->listenTouch(std::move(finger));
}

void SketchPage::showNews()
{
    picture_->show(room_.picture, use_ == Use::Watching ? kFrames : 1);
    const int page = room_.picture.page();
    if (std::exchange(shownPage_, page) != page)
        if (const PaletteColorConfig* color = GuessConfigHelp::getPaletteColorConfigById(page)) {
            page_->setPicture("#" + color->palette_icon + ".png");
            page_->setSize(size());
        }
}

Vec2 SketchPage::getTarget() const
{
    constexpr int kBeside = 200, kAbove = 200;
    const Vec2 middle{size().width / 2, size().height / 2};
    return toScreen(middle + Vec2{float(Random::whole(-kBeside, kBeside)), float(Random::whole(0, kAbove))});
}

} // namespace guess
