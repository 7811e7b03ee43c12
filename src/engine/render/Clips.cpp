#include "engine/render/Clips.h"

void Clips::addRectangle(const Rect& area)
{
    before_.push_back(now_);
    now_.ownsStencil = false;
    now_.visible = now_.visible & area;
    now_.scissor = now_.scissor & area;
}

std::optional<Clips::Fill> Clips::beginStencil(float alphaThreshold, bool inverted)
{
    const bool usable = !shaping() && now_.level < 255;
    before_.push_back(now_);
    now_.ownsStencil = usable;
    if (!usable) {
        now_.visible = {};
        return std::nullopt;
    }
    now_.threshold = uint8_t(std::clamp(alphaThreshold, 0.0f, 1.0f) * 255);
    now_.raised = inverted ? now_.visible : Rect{};
    now_.stencil = inverted ? Look::Stencil::Lower : Look::Stencil::Raise;
    if (!inverted)
        return std::nullopt;
    // An inverted stencil leaves everything open at first. Drawing then closes the pixels that it covers.
    Fill open{now_.visible, {}};
    open.look.stencil = Look::Stencil::Raise;
    open.look.level = now_.level++;
    return open;
}

void Clips::useStencil()
{
    if (!now_.ownsStencil) {
        now_.visible = before_.back().visible;
        return;
    }
    now_.level = uint8_t(before_.back().level + 1);
    now_.stencil = Look::Stencil::Keep;
    now_.visible = now_.raised;
}

std::optional<Clips::Fill> Clips::end()
{
    const State ended = now_;
    now_ = before_.back();
    before_.pop_back();
    if (!ended.ownsStencil) {
        now_.raised = ended.raised;
        return std::nullopt;
    }
    if (ended.raised.empty())
        return std::nullopt;
    Fill close{ended.raised, {}};
    close.look.stencil = Look::Stencil::Lower;
    close.look.level = ended.level;
    return close;
}

bool Clips::admit(const Rect& bounds, Look& look)
{
    if (!now_.visible.intersects(bounds))
        return false;
    if (!now_.scissor.contains(bounds))
        look.scissor = now_.scissor;
    look.stencil = now_.stencil;
    look.level = now_.level;
    if (shaping()) {
        look.cuts = true;
        look.threshold = now_.threshold;
        look.blend = Blend::Normal;
        look.effect = look.effect == Effect::Disc ? Effect::Disc : Effect::None;
    }
    if (now_.stencil == Look::Stencil::Raise)
        now_.raised = now_.raised | (now_.visible & bounds);
    return true;
}
