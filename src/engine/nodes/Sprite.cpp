/*
 * Shows a frame stretched to the node's size, and plays a list of frames. Both constructors and
 * setPicture() lead to setFrame(), which takes over the new frame's size. While that frame is
 * awaited, shown() goes on returning the former one, and draw() asks shown() rather than frame_.
 */
#include "engine/nodes/Sprite.h"

#include "engine/render/Renderer.h"

Sprite::Sprite(const std::string& picture)
{
    setAnchor({0.5f, 0.5f});
    setPicture(picture);
}

Sprite::Sprite(FramePtr frame)
{
    setAnchor({0.5f, 0.5f});
    setFrame(std::move(frame));
}

bool Sprite::setPicture(const std::string& picture)
{
    FramePtr found = Pictures::find(picture);
    if (!found)
        return false;
    setFrame(std::move(found));
    return true;
}

void Sprite::setFrame(FramePtr frame)
{
    // Must run before frame_ is replaced, because shown() reads it. If the former frame was still
    // awaited as well, shown() returns the one before it, so a picture stays visible through
    // several quick changes.
    before_ = isAwaited(frame) ? shown() : nullptr;
    frame_ = std::move(frame);
    setSize(frame_ ? frame_->size : Size{});
}

const FramePtr& Sprite::shown()
{
    if (before_ && !isAwaited(frame_))
        before_.reset();
    return before_ ? before_ : frame_;
}

void Sprite::setFlip(bool x, bool y)
{
    flipX_ = x;
    flipY_ = y;
    changed();
}

void Sprite::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    const FramePtr& frame = shown();
    if (!frame || frame->size.width <= 0 || frame->size.height <= 0)
        return;
    const float stretchX = size().width / frame->size.width, stretchY = size().height / frame->size.height;
    Rect texels = frame->area;
    Rect place{frame->offset.x * stretchX, frame->offset.y * stretchY, texels.width / frame->density * stretchX,
               texels.height / frame->density * stretchY};
    if (flipX_) {
        // Mirrors the place within the node as well, because the transparent border may differ
        // from side to side. In a width of 100, a place from 10 to 70 moves to 30. The negative
        // width makes the texels run backwards.
        place.x = size().width - place.right();
        texels = {texels.right(), texels.y, -texels.width, texels.height};
    }
    if (flipY_) {
        place.y = size().height - place.top();
        texels = {texels.x, texels.top(), texels.width, -texels.height};
    }
    renderer.drawImage(*frame->texture, texels, toScreen, place, color(), alpha, grey() ? Effect::Grey : Effect::None);
}

Action showFrames(std::vector<std::string> pictures, float secondsEach)
{
    std::vector<FramePtr> frames;
    for (const std::string& picture : pictures)
        if (FramePtr frame = Pictures::find(picture))
            frames.push_back(std::move(frame));
    if (frames.empty())
        return wait(0);
    // Taken before `frames` is moved into the function below.
    const float count = float(frames.size());
    return tween(count * secondsEach, 0, count, [frames = std::move(frames)](Node& node, float progress) {
        // The whole part of the progress is the index: 2.7 shows frame 2. At the end the progress
        // equals the count, one past the last frame, hence the limit.
        const FramePtr& due = frames[size_t(std::clamp(progress, 0.0f, float(frames.size() - 1)))];
        auto& sprite = dynamic_cast<Sprite&>(node);
        // Setting the same frame again would undo a size given by setSize().
        if (sprite.frame() != due)
            sprite.setFrame(due);
    });
}
