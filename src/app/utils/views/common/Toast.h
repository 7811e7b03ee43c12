#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

/// A short message that disappears by itself. Touches go through it.
class Toast : public Node {
public:
    explicit Toast(std::string text, std::function<void()> onGone = nullptr)
        : text_(std::move(text)), onGone_(std::move(onGone))
    {
    }

protected:
    void onEnter() override;

private:
    std::vector<Toast*> standing() const;
    void replaceEqual() const;
    void stack() const;
    void go();

    const std::string text_;
    const std::function<void()> onGone_;
    Ref<Node> panel_;
};
