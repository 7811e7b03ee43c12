#include "update/UpdateSplash.h"

#include "app/GameIds.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

const std::string kBarFrame = "res/update/game_update_pro_bg.png";
const std::string kBarFill = "res/update/game_update_pro.png";

/// Where things stand, as shares of the screen's height.
struct Heights {
    float title, logo, bar, status, tip;
};

constexpr Heights kHeights{0.6f, 0.3f, 0.12f, 0.08f, 0.13f};
/// Its logo hangs from the top of the screen; the tip stays below the status.
constexpr Heights kSpyHeights{0.35f, 1, 0.2f, 0.15f, 0.06f};

const Heights& heightsOf(int gameId)
{
    return gameId == GAME_SPY_ID ? kSpyHeights : kHeights;
}

/// The progress bar of a game: its pictures and where the fill lies in the frame.
struct BarStyle {
    std::string frame, fill;
    Rect middle; // none: the frame keeps its own size
    Size size;
    float fillX, fillTop;
    float percent; // height of the number in the frame, as a share
};

BarStyle barOf(int gameId)
{
    switch (gameId) {
    case GAME_BALOOT_ID:
        return {"res/update/baloot_update_bg_bottom.png",
                "res/update/baloot_update_bg_inner.png",
                {265, 26, 1, 1},
                {531, 52},
                4,
                1,
                0.68f};
    case GAME_SPY_ID:
        return {"res/update/spy_update_bg_bottom.png", "res/update/spy_update_bg_inner.png", {}, {}, 13, -13, 0.5f};
    default: return {kBarFrame, kBarFill, {28, 28, 1, 1}, {655, 77}, 15, -8, 0.68f};
    }
}

} // namespace

void UpdateSplash::onEnter()
{
    screen_ = Stage::get().size();
    addArt();
    addProgress();
}

std::string UpdateSplash::art(const char* part) const
{
    return "res/update/game" + std::to_string(gameId_) + "_update_" + part + ".png";
}

/// The art is drawn for a screen 720 points wide. Long phones are narrower, so there it shrinks.
void UpdateSplash::shrinkToScreen(Node& node) const
{
    constexpr float kWidth = 720;
    node.setScale(std::min(1.0f, screen_.width / kWidth));
}

void UpdateSplash::addArt()
{
    const Heights& heights = heightsOf(gameId_);
    auto* background = add<NineSlice>(art("bg"));
    background->setSize(screen_);
    background->setPosition(screen_.width / 2, screen_.height / 2);

    auto* title = add(std::make_unique<Sprite>(art("title")), 1);
    title->setPosition(screen_.width / 2, screen_.height * heights.title);
    shrinkToScreen(*title);
    auto* logo = add<Sprite>(art("logo"));
    logo->setPosition(screen_.width / 2, screen_.height * heights.logo);
    if (gameId_ == GAME_SPY_ID)
        logo->setAnchor({0.5f, 1});
    shrinkToScreen(*logo);
}

void UpdateSplash::addProgress()
{
    const Heights& heights = heightsOf(gameId_);
    const BarStyle style = barOf(gameId_);
    auto* frame = add<NineSlice>(style.frame, style.middle);
    if (style.size.width > 0)
        frame->setSize(style.size);
    frame->setPosition(screen_.width / 2, screen_.height * heights.bar);
    shrinkToScreen(*frame);
    const Size size = frame->size();

    bar_ = frame->add<Progress>(style.fill, Progress::Kind::FromLeft);
    bar_->setAnchor({0, 1});
    bar_->setPosition(style.fillX, size.height + style.fillTop);

    percent_ = frame->add<Label>("0%", 30, "fonts/bold.ttf");
    percent_->setOutline(Color::black(), 1);
    percent_->setPosition(size.width / 2, size.height * style.percent);

    status_ = add<Label>("", 30);
    status_->setBox({screen_.width, 0});
    status_->setAlign(HAlign::Centre);
    status_->setColor({66, 30, 83});
    status_->setPosition(screen_.width / 2, screen_.height * heights.status);
}

void UpdateSplash::setPercent(float percent)
{
    bar_->setPercent(percent);
    percent_->setText(std::to_string(int(percent)) + "%");
}

void UpdateSplash::setStatus(const std::string& status)
{
    status_->setText(status);
}

void UpdateSplash::showTip(const std::string& text)
{
    constexpr float kPadding = 20;
    if (tip_) {
        tip_->stopActions();
    } else {
        tip_ = add<NineSlice>("res/update/game_update_tip_bg.png", Rect{11, 12, 1, 1});
        tip_->setCascadesOpacity(true);
        auto* label = tip_->add<Label>(text, 20);
        tip_->setSize({label->size().width + kPadding, 60});
        label->setPosition(tip_->size().width / 2, 30);
        tip_->setPosition(screen_.width / 2, screen_.height * heightsOf(gameId_).tip);
        tip_->run(moveBy(0.2f, {0, 50}));
    }
    tip_->setOpacity(255);
    tip_->run(sequence(wait(2), fadeOut(0.2f), removeSelf()));
}

void UpdateSplash::releasePictures() const
{
    for (const std::string& picture : {art("bg"), kBarFrame, kBarFill})
        Pictures::releaseFile(picture);
}
