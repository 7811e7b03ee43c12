#pragma once

#include "engine/scene/Node.h"

#include <functional>

class Label;

// Timers and small movements of a node. They pause while the node pauses, and end when it goes, without calling back.
// For a node that has gone already, these functions do nothing.

/// Calls `fn` once, after `delay` seconds.
ActionRun delayCallBack(const Ref<Node>& node, float delay, std::function<void()> fn);

/// Counts down from `total` seconds. Calls `onTick` after each `step`, with the seconds that are left, and at the end
/// also `onDone`. With a `total` of 0, it ends after one `step`.
ActionRun setTimeOut(const Ref<Node>& node, std::function<void()> onDone,
                     std::function<void(float left)> onTick = nullptr, float total = 0, float step = 1);

/// Counts the number on a label up or down to `target`. Returns false when the label shows `target` already.
bool numChangeEffect(const Ref<Label>& label, long long target, std::function<void()> onDone = nullptr);

/// Lets a popup appear: it grows from nothing, with a little bounce.
void GlobalPopViewAction(const Ref<Node>& node, std::function<void()> onDone = nullptr);
/// Lets a node grow from nothing to `targetScale`.
void Function_FadeOutIn(const Ref<Node>& node, float time = 0.2f, std::function<void()> onDone = nullptr,
                        float targetScale = 1);

/// Lets a node hop for joy, and once more a little.
void hop(const Ref<Node>& node);

/// Rocks a node for ever, `angle` degrees to either side. Each of the four moves takes `time` seconds, and a pause of
/// `pause` seconds follows them.
void shakeAction(const Ref<Node>& node, float time, float angle, float pause = 0);
inline void shakeAction1(const Ref<Node>& node, float time, float angle)
{
    shakeAction(node, time, angle, 0.5f);
}

/// Makes a node look disabled: grey with all that is in it, except for a TextFlow and for texts without an outline.
Node* darkNode(Node* node, bool dark = true);
