#pragma once

#include "engine/nodes/ParticleStyle.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Node.h"

#include <vector>

/// Sparks, dust or bubbles that keep coming from the node's place. When the node moves on, those in the air stay where
/// they are.
class Particles : public Node {
public:
    /// See ParticleStyle. Without the file nothing comes.
    explicit Particles(const std::string& file);

    size_t count() const { return particles_.size(); }

protected:
    void onEnter() override;
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;
    Rect ownReach() const override;

private:
    struct Particle {
        Vec2 place, speed;
        float age = 0;
        float life = 1;
    };

    void advance(float seconds);
    void stayBehind();
    Particle emit() const;

    std::shared_ptr<const ParticleStyle> style_;
    FramePtr frame_;
    std::vector<Particle> particles_;
    Vec2 lastPosition_;
    double lastTime_ = 0;
    float due_ = 0; // particles that should have come by now
};
