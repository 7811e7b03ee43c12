#pragma once

#include "engine/render/Pictures.h"
#include "engine/scene/Node.h"

/// A picture at its own size; scale it to make it larger. setSize() stretches it, too, but only until it gets another
/// picture. Anchored in its middle.
class Sprite : public Node {
public:
    /// "#name.png" is a frame of a loaded sheet, anything else a file.
    explicit Sprite(const std::string& picture = {});
    explicit Sprite(FramePtr frame);

    /// Shows another picture. Returns false, and changes nothing, when there is no such picture.
    bool setPicture(const std::string& picture);
    void setFrame(FramePtr frame);
    const FramePtr& frame() const { return frame_; }
    void setFlip(bool x, bool y);
    bool flipX() const { return flipX_; }
    bool flipY() const { return flipY_; }

protected:
    const FramePtr& shown();
    bool lacksPicture() const override { return isAwaited(frame_); }
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;

private:
    FramePtr frame_;
    FramePtr before_; // the picture that goes on showing while the new one is being read
    bool flipX_ = false;
    bool flipY_ = false;
};

/// Shows one picture after the other on a Sprite, each for `secondsEach`; the last one stays.
Action showFrames(std::vector<std::string> pictures, float secondsEach);
