#include "app/product/guess/views/canvas/SketchPage.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/views/canvas/DrawerTools.h"
#include "app/utils/common/Layout.h"
#include "engine/base/Random.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/NineSlice.h"

namespace guess {

namespace {

/// Between two messages with strokes.
constexpr float kSendSeconds = 0.5f;
/// In which watchers see them appear.
constexpr int kFrames = 15;

} // namespace

SketchPage::SketchPage(GameUser& room, Size size, WatcherButtons::Actions actions)
    : pageSize(size), room_(room), actions_(std::move(actions))
{
}

void SketchPage::onEnter()
{
    setSize(pageSize);
    Node* layout = add(Layout::loadNode("layout/guess/Node_Guess_Draw.csb"));
    layout->setSize(pageSize);
    LayoutFile::fit(*layout);
    page_ = layout->find<NineSlice>("draw_bg");
    picture_ = page_->add<PictureView>(pageSize);
    picture_->setPosition(pageSize.width / 2, pageSize.height / 2);
    tools_ = add<DrawerTools>(room_, *layout);
    buttons_ = add<WatcherButtons>(room_, *layout, actions_);
    room_.pencil.setArea(pageSize);
    listenToFinger();
    every(0, [this] { showNews(); });
    every(kSendSeconds, [this] { room_.sendStrokes(); });
    setUse(use_);
    showNews();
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

void SketchPage::listenToFinger()
{
    const auto draw = [this](const Touch& touch) {
        if (use_ == Use::Drawing)
            room_.pencil.moveTo(page_->toLocal(touch.position));
    };
    TouchListener finger;
    finger.began = [this, draw](const Touch& touch) {
        if (use_ != Use::Drawing || !page_->covers(touch.position))
            return false;
        draw(touch);
        return true;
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
            page_->setSize(pageSize);
        }
}

Vec2 SketchPage::getTarget() const
{
    constexpr int kBeside = 200, kAbove = 200;
    const Vec2 middle{pageSize.width / 2, pageSize.height / 2};
    return toScreen(middle + Vec2{float(Random::whole(-kBeside, kBeside)), float(Random::whole(0, kAbove))});
}

} // namespace guess
