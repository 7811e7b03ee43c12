#include "app/utils/common/Effects.h"

#include "app/utils/common/JsonValues.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/TextFlow.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace {

constexpr int kDelayTag = 999;

long long floorDivide(long long number, long long by)
{
    return number / by - (number % by < 0 ? 1 : 0);
}

Action callIfAny(std::function<void()> callback)
{
    return call([callback = std::move(callback)] {
        if (callback)
            callback();
    });
}

} // namespace

ActionRun delayCallBack(const Ref<Node>& node, float delay, std::function<void()> fn)
{
    if (!node)
        return {};
    return node->run(sequence(wait(std::max(delay, 0.0f)), callIfAny(std::move(fn))).tagged(kDelayTag));
}

ActionRun setTimeOut(const Ref<Node>& node, std::function<void()> onDone, std::function<void(float)> onTick,
                     float total, float step)
{
    if (!node)
        return {};
    struct CountDown {
        float left;
        ActionRun run;
    };
    auto count = std::make_shared<CountDown>(CountDown{total, {}});
    auto tick = [=] {
        count->left -= step;
        if (std::fabs(count->left) < step / 100)
            count->left = 0;
        if (onTick)
            onTick(count->left);
        if (count->left > 0 || !count->run.running())
            return;
        count->run.stop();
        if (onDone)
            onDone();
    };
    return count->run = node->run(forever(sequence(wait(step), call(tick))));
}

bool numChangeEffect(const Ref<Label>& label, long long target, std::function<void()> onDone)
{
    if (!label)
        return false;
    const long long start = toInteger(label->text()), difference = target - start;
    if (difference == 0) {
        label->setText(std::to_string(target));
        if (onDone)
            onDone();
        return false;
    }
    constexpr int kMostSteps = 50;
    const int steps = int(std::min<long long>(kMostSteps, std::llabs(difference)));
    const long long change = steps < kMostSteps ? (difference > 0 ? 1 : -1) : floorDivide(difference, kMostSteps);
    const float unit = std::llabs(difference) > 25 ? 0.001f : 0.0025f;

    std::vector<Action> count;
    for (int i = 1; i <= steps; ++i) {
        count.push_back(wait(float(i) * unit));
        count.push_back(call([label, text = std::to_string(i == steps ? target : start + i * change)] {
            label->setText(text); // even if other code has changed the label meanwhile
        }));
    }
    count.push_back(callIfAny(std::move(onDone)));
    label->run(sequence(std::move(count)));
    return true;
}

void GlobalPopViewAction(const Ref<Node>& node, std::function<void()> onDone)
{
    if (!node)
        return;
    node->setScale(0);
    node->run(sequence(scaleTo(0.2f, 1), scaleTo(0.1f, 0.95f), scaleTo(0.1f, 1), callIfAny(std::move(onDone))));
}

void Function_FadeOutIn(const Ref<Node>& node, float time, std::function<void()> onDone, float targetScale)
{
    if (!node)
        return;
    node->setScale(0);
    node->run(sequence(scaleTo(time, targetScale), callIfAny(std::move(onDone))));
}

void hop(const Ref<Node>& node)
{
    constexpr float kHop = 0.3f, kHeight = 18;
    if (node)
        node->run(sequence(jumpBy(kHop, {}, kHeight), jumpBy(kHop / 2, {}, kHeight / 3)));
}

void shakeAction(const Ref<Node>& node, float time, float angle, float pause)
{
    if (node)
        node->run(forever(sequence(rotateTo(time, angle), rotateTo(time, 0), rotateTo(time, -angle), rotateTo(time, 0),
                                   wait(pause))));
}

Node* darkNode(Node* node, bool dark)
{
    if (!node || dynamic_cast<TextFlow*>(node))
        return node;
    if (const auto* text = dynamic_cast<Label*>(node); text && !text->hasOutline())
        return node;
    node->setGrey(dark);
    for (Node* child : node->children())
        darkNode(child, dark);
    return node;
}
