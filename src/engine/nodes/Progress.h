#pragma once

#include "engine/render/Pictures.h"
#include "engine/scene/Node.h"

/// Shows a share of a picture: a bar that fills from one side and stretches like a NineSlice, or a ring that fills
/// around its middle. Anchored in its middle.
class Progress : public Node {
public:
    enum class Kind { FromLeft, FromBottom, Clockwise, CounterClockwise };

    Progress(const std::string& picture, Kind kind);

    void setPicture(const std::string& picture);
    void setKind(Kind kind);
    float percent() const { return percent_; }
    void setPercent(float percent);

protected:
    bool lacksPicture() const override { return isAwaited(frame_); }
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;

private:
    void drawPart(Renderer& renderer, const Affine& toScreen, float alpha, const std::vector<Vec2>& outline) const;

    FramePtr frame_;
    Kind kind_;
    float percent_ = 0;
};

Action progressFromTo(float seconds, float from, float to);
