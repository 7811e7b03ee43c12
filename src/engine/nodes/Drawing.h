#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

#include <vector>

/// Dots and lines drawn by code, in the node's own coordinates.
class Drawing : public Node {
public:
    void dot(Vec2 centre, float radius, Color color);
    void segment(Vec2 from, Vec2 to, float radius, Color color);
    void clear();
    void setBlend(Blend blend);

protected:
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;
    Rect ownReach() const override { return Node::ownReach() | drawn_; }

private:
    void quad(const Vec2 (&places)[4], const Vec2 (&onDisc)[4], Color color);

    /// The corners of rectangles, four each, in the node's own coordinates.
    std::vector<Vertex> corners_;
    Rect drawn_;
    Blend blend_ = Blend::Normal;
};
