#pragma once

#include "engine/render/Pictures.h"
#include "engine/scene/Node.h"

/// A picture of any size whose corners keep their shape. As large as its picture until it is given a size. Anchored in
/// its middle.
class NineSlice : public Node {
public:
    /// `middle` is the part that stretches, in the picture's points from its upper left corner. When it is empty, the
    /// picture's sheet says which part stretches, or else the whole picture does.
    explicit NineSlice(const std::string& picture = {}, Rect middle = {});

    bool setPicture(const std::string& picture);
    void setFrame(FramePtr frame);
    const FramePtr& frame() const { return frame_; }
    void setMiddle(Rect middle);
    void setSize(Size size) override;

protected:
    bool lacksPicture() const override { return isAwaited(frame_); }
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;

private:
    FramePtr frame_;
    Rect middle_;
    bool sized_ = false;
};

/// Draws a frame as large as the node and in its colour, as a NineSlice does. When `middle` is empty, the frame's own
/// middle is used.
void drawStretched(Renderer& renderer, const Frame& frame, const Rect& middle, const Node& node, const Affine& toScreen,
                   float alpha);
