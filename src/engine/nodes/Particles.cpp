/*
 * Simulates particles in the node's own coordinates and draws them as pictures, or as discs
 * without a frame. onEnter() starts a repeated call of advance(), which shifts, ages and moves the
 * particles, removes the old ones and adds new ones from emit(). ownReach() and draw() then read
 * the same list. Without a style nothing is started, so the list stays empty.
 */
#include "engine/nodes/Particles.h"

#include "engine/base/Random.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace {

float between(ParticleStyle::Span span)
{
    return Random::real(span.from, span.to);
}

Color mixed(Color from, Color to, float share)
{
    auto mix = [=](int a, int b) { return int(a + (b - a) * share); };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

} // namespace

Particles::Particles(const std::string& file)
{
    Findings findings;
    style_ = ParticleStyle::read(ParticleStyle::fileFor(file), findings);
    findings.log();
    if (style_)
        frame_ = Pictures::find(style_->picture);
}

void Particles::onEnter()
{
    if (!style_)
        return;
    // Time and place are taken anew here, so that what passed before the node entered does not
    // count as a step.
    lastTime_ = Stage::get().time();
    lastPosition_ = position();
    every(0, [this] {
        const double now = Stage::get().time();
        advance(float(now - lastTime_));
        lastTime_ = now;
    });
}

void Particles::advance(float seconds)
{
    // Has to come before the new particles: they start at the node's present place and must not be
    // shifted by its last move.
    stayBehind();
    for (Particle& particle : particles_) {
        particle.age += seconds;
        particle.speed += style_->gravity * seconds;
        particle.place += particle.speed * seconds;
    }
    particles_.erase(
        std::remove_if(particles_.begin(), particles_.end(), [](const Particle& p) { return p.age >= p.life; }),
        particles_.end());
    // due_ carries the fraction over to the next step. At a rate of 30, a step of 0.05 s adds 1.5:
    // one particle comes and 0.5 stays, so the next such step brings two.
    for (due_ += style_->rate * seconds; due_ >= 1; --due_)
        particles_.push_back(emit());
    changed();
}

/// Takes the node's own way back from the particles.
void Particles::stayBehind()
{
    const Vec2 way = position() - lastPosition_;
    lastPosition_ = position();
    // The way is measured outside the node, the particles inside it, so it goes through the
    // inverse of the transform, without the translation because it is a direction. When a node
    // scaled by 2 moves 10 to the right, its particles go back by 5.
    Affine map = transform();
    map.tx = map.ty = 0;
    if (way == Vec2{} || !map.invertible())
        return;
    const Vec2 back = map.inverse().apply(-way);
    for (Particle& particle : particles_)
        particle.place += back;
}

Particles::Particle Particles::emit() const
{
    // Zero degrees is straight up, so sine gives x and cosine gives y: 90 degrees flies to the
    // right.
    const float angle = between(style_->direction) * 3.14159265f / 180, speed = between(style_->speed);
    const Vec2 corner{style_->area.width / 2, style_->area.height / 2};
    Particle particle;
    particle.place = {Random::real(-corner.x, corner.x), Random::real(-corner.y, corner.y)};
    particle.speed = {std::sin(angle) * speed, std::cos(angle) * speed};
    particle.life = between(style_->life);
    return particle;
}

Rect Particles::ownReach() const
{
    // The full width on every side is twice what the width needs, which leaves room for pictures
    // up to twice as high as wide.
    const float margin = std::max(style_ ? std::max(style_->size.from, style_->size.to) : 0, 0.0f);
    Rect reach = Node::ownReach();
    for (const Particle& particle : particles_)
        reach = reach | Rect{particle.place.x - margin, particle.place.y - margin, 2 * margin, 2 * margin};
    return reach;
}

void Particles::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    for (const Particle& particle : particles_) {
        const float share = particle.age / particle.life;
        const float size = style_->size.from + (style_->size.to - style_->size.from) * share;
        const float height = frame_ ? size * frame_->size.height / frame_->size.width : size;
        const Rect place{particle.place.x - size / 2, particle.place.y - height / 2, size, height};
        const Color tint = mixed(style_->color, style_->lastColor, share);
        if (frame_)
            renderer.drawImage(*frame_->texture, frame_->area, toScreen, place, tint, alpha);
        else
            renderer.drawDisc(toScreen, place, tint, alpha);
    }
}
