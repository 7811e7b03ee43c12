#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

/// A short message that rises and goes by itself. Touches go through it.
class Toast : public Node {
public:
    explicit Toast(std::string text, std::function<void()> onGone = nullptr)
        : text_(std::move(text)), onGone_(std::move(onGone))
    {
    }

    /// Another one that says the same can take its place.
    bool saysOnly(const std::string& text) const { return text_ == text && !onGone_; }

protected:
    void onEnter() override;

private:
    const std::string text_;
    const std::function<void()> onGone_;
};
