#pragma once

#include "app/Globals.h"
#include "engine/scene/Node.h"

#include <functional>
#include <optional>
#include <string>

// Makes any node a button. It shrinks while a finger holds it, and a finger that is lifted on it makes the game's click
// sound and calls `onClick`. It ignores fingers while it or a node around it is hidden, and while its `isClickable`
// is false.
//
// The listener ends with the node, or with its own remove(). For a node that has gone, the functions return null.

/// Makes a node a button. `sound` is a name in the dice and draw-and-guess games ("click"), and a file in the others;
/// "" is silent. Without a `sound`, the click of the game that runs is played.
TouchListenerPtr addClickEventListener(const Ref<Node>& node, std::function<void()> onClick,
                                       std::optional<std::string> sound = {}, float pressScale = DEFAULT_SCALE);

/// Sets whether a button can be pressed now. A button that can't be pressed is grey.
void allowClick(Node& button, bool allowed);

// Older names of addClickEventListener(), each with the click of one game.

/// Makes a node a button. Its sound plays while Ludo's sounds are on, whatever game runs.
TouchListenerPtr addClickEventListenerLudo(const Ref<Node>& node, std::function<void()> onClick,
                                           const std::string& sound = "sound/ludo/click.mp3",
                                           float pressScale = DEFAULT_SCALE);
TouchListenerPtr addClickEventListenerBaloot(const Ref<Node>& node, std::function<void()> onClick,
                                             const std::string& sound = "sound/baloot/baloot_click.mp3",
                                             float pressScale = DEFAULT_SCALE);
TouchListenerPtr addClickEventListenerSpy(const Ref<Node>& node, std::function<void()> onClick,
                                          const std::string& sound = "sound/spy/spy_click.mp3",
                                          float pressScale = DEFAULT_SCALE);
