#include "app/utils/views/common/Loading.h"

#include "app/utils/common/Effects.h"
#include "engine/nodes/Drawing.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

#include <cmath>

namespace {

constexpr float kTextSize = 24;
constexpr float kTextBelowMiddle = 100;
constexpr float kJumpSeconds = 0.4f;

} // namespace

Loading* Loading::show(const std::string& text, int zOrder)
{
    Scene* scene = Stage::get().scene();
    return scene ? scene->add(std::make_unique<Loading>(text), zOrder) : nullptr;
}

Loading::Loading(std::string text) : ColorLayer(Color::black(), 127), text_(std::move(text))
{
    TouchListener blocker;
    blocker.began = [](const Touch&) { return true; };
    listenTouch(std::move(blocker));
}

void Loading::onEnter()
{
    addSign();
    if (text_.empty())
        return addJumpingLetters();
    auto* label = add<Label>(text_, kTextSize);
    label->setPosition(size().width / 2, size().height / 2 - kTextBelowMiddle);
}

/// A ring of dots that turns.
void Loading::addSign()
{
    constexpr int kDots = 8;
    auto* ring = add<Drawing>();
    for (int i = 0; i < kDots; ++i) {
        const float angle = float(i) * 6.2832f / kDots;
        ring->dot(Vec2{std::sin(angle), std::cos(angle)} * 36, 4 + float(i) * 0.6f,
                  {255, 222, 0, 255 * (i + 1) / kDots});
    }
    ring->setPosition(size().width / 2, size().height / 2 + 20);
    ring->run(forever(rotateBy(1.2f, 360)));
}

void Loading::addJumpingLetters()
{
    const std::string letters = "Loading...";
    std::vector<Ref<Node>> row;
    for (size_t i = 0; i < letters.size(); ++i) {
        auto* letter = add<Label>(letters.substr(i, 1), kTextSize);
        letter->setPosition(size().width / 2 - 100 + 24 * float(i + 1), size().height / 2 - kTextBelowMiddle);
        row.push_back(letter);
    }
    every(kJumpSeconds, [row, next = size_t(0)]() mutable {
        row[next]->run(jumpBy(kJumpSeconds, {}, 20));
        next = (next + 1) % row.size();
    });
}
