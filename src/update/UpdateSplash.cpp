/*
 * Lays out the launched game's art, a progress bar and a status line, and changes them while the
 * update runs. The constructor only picks the style; the nodes are made in onEnter, so the setters
 * and showTip need a splash that has entered the stage. The art is found by the game's id, and its
 * places follow from the style and the screen's size as it was on entering.
 */
#include "update/UpdateSplash.h"

#include "app/Game.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>

// A game that isn't found keeps the default style.
UpdateSplash::UpdateSplash(int gameId) : gameId_(gameId)
{
    if (const Game* game = Game::find(gameId))
        style_ = game->splash;
}

void UpdateSplash::onEnter()
{
    screen_ = Stage::get().size();
    addArt();
    addProgress();
}

// For game 0 and "bg" this gives res/update/game0_update_bg.png.
std::string UpdateSplash::art(const char* part) const
{
    return "res/update/game" + std::to_string(gameId_) + "_update_" + part + ".png";
}

// Narrow screens shrink the node and wide ones leave it alone: a width of 360 gives a scale of
// 0.5, and 1080 gives 1. The function reads the stage's size whenever it runs, not the stored
// screen_.
void UpdateSplash::shrinkToScreen(Node& node) const
{
    constexpr float kWidth = 720;
    node.fitToScreen([&node] { node.setScale(std::min(1.0f, Stage::get().size().width / kWidth)); });
}

void UpdateSplash::addArt()
{
    auto* background = add<NineSlice>(art("bg"));
    background->setSize(screen_);
    background->setPosition(screen_.width / 2, screen_.height / 2);

    auto* title = add(std::make_unique<Sprite>(art("title")), 1);
    title->setPosition(screen_.width / 2, screen_.height * style_.title);
    shrinkToScreen(*title);
    auto* logo = add<Sprite>(art("logo"));
    logo->setPosition(screen_.width / 2, screen_.height * style_.logo);
    logo->setAnchor(style_.logoAnchor);
    shrinkToScreen(*logo);
}

void UpdateSplash::addProgress()
{
    auto* frame = add<NineSlice>(style_.frame, style_.middle);
    if (style_.size.width > 0)
        frame->setSize(style_.size);
    frame->setPosition(screen_.width / 2, screen_.height * style_.bar);
    shrinkToScreen(*frame);
    // Read after setSize, since the bar and the number are placed inside the frame by its final
    // size. With the default style the fill hangs from height 77 - 8 = 69.
    const Size size = frame->size();

    bar_ = frame->add<Progress>(style_.fill, Progress::Kind::FromLeft);
    bar_->setAnchor({0, 1});
    bar_->setPosition(style_.fillX, size.height + style_.fillTop);

    percent_ = frame->add<Label>("0%", 30, "fonts/bold.ttf");
    percent_->setOutline(Color::black(), 1);
    percent_->setPosition(size.width / 2, size.height * style_.percent);

    status_ = add<Label>("", 30);
    status_->setBox({screen_.width, 0});
    status_->setAlign(HAlign::Centre);
    status_->setColor({66, 30, 83});
    status_->setPosition(screen_.width / 2, screen_.height * style_.status);
}

void UpdateSplash::setPercent(float percent)
{
    bar_->setPercent(percent);
    // Cuts off the fraction, so 99.9 still shows 99% and 100% appears only at the full value.
    percent_->setText(std::to_string(int(percent)) + "%");
}

void UpdateSplash::setStatus(const std::string& status)
{
    status_->setText(status);
}

void UpdateSplash::showTip(const std::string& text)
{
    constexpr float kPadding = 20;
    // tip_ is empty again once removeSelf has run, and the next call then builds a new tip. Until
    // then the old one stays, and stopping its actions calls off its removal.
    if (tip_) {
        tip_->stopActions();
    } else {
        tip_ = add<NineSlice>("res/update/game_update_tip_bg.png", Rect{11, 12, 1, 1});
        // Lets the label fade together with its background.
        tip_->setCascadesOpacity(true);
        auto* label = tip_->add<Label>(text, 20);
        tip_->setSize({label->size().width + kPadding, 60});
        label->setPosition(tip_->size().width / 2, 30);
        tip_->setPosition(screen_.width / 2, screen_.height * style_.tip);
        tip_->run(moveBy(0.2f, {0, 50}));
    }
    // A tip that was caught while fading becomes fully visible again.
    tip_->setOpacity(255);
    tip_->run(sequence(wait(2), fadeOut(0.2f), removeSelf()));
}

void UpdateSplash::releasePictures() const
{
    for (const std::string& picture : {art("bg"), style_.frame, style_.fill})
        Pictures::releaseFile(picture);
}
