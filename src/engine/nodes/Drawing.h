#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

#include <vector>

/// Dots and lines drawn by code, in the node's own coordinates. They stay until cleared; thousands of them cost little.
class Drawing : public Node {
public:
    void dot(Vec2 centre, float radius, Color color);
    void segment(Vec2 from, Vec2 to, float radius, Color color);
    void clear();
    /// Sets how the shapes mix with what lies below them. `Erase` makes transparent what lies below them in the picture
    /// that is being drawn, such as a Snapshot.
    void setBlend(Blend blend);

protected:
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;
    Rect ownReach() const override { return Node::ownReach() | drawn_; }

private:
    void quad(const Vec2 (&places)[4], const Vec2 (&onDisc)[4], Color color);

    std::vector<Vertex> corners_;
    Rect drawn_;
    Blend blend_ = Blend::Normal;
};
