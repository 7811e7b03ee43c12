#include "app/utils/views/common/FrameFigures.h"

#include "engine/scene/Stage.h"

#include <utility>

FrameFigures::FrameFigures()
{
    counting_ = Stage::get().scheduler().schedule([this] { ++frames_; }, 0);
    showing_ = Stage::get().scheduler().schedule([this] { show(); }, 1);
}

FrameFigures::~FrameFigures()
{
    counting_.stop();
    showing_.stop();
}

void FrameFigures::show()
{
    constexpr int kZ = 10000;
    const std::string text = std::to_string(std::exchange(frames_, 0)) + " fps";
    Scene* scene = Stage::get().scene();
    if (!label_ && scene) {
        label_ = scene->add(std::make_unique<Label>("", 20), kZ);
        label_->setAnchor({0, 0});
        label_->setPosition(8, 8);
    }
    if (label_)
        label_->setText(text);
}
