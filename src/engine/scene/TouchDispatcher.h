#pragma once

#include "engine/scene/Touch.h"

#include <optional>
#include <vector>

class Node;

/// Finds who hears a touch and remembers who has claimed it. Stage feeds it.
class TouchDispatcher {
public:
    void began(Node& root, int id, Vec2 position);
    void moved(int id, Vec2 position);
    void ended(int id, Vec2 position);
    void cancelled(int id);
    void takeOver(TouchListener& listener);

    /// A view has come or gone. Who taps twice means what the first tap met: the second one does not reach what it
    /// meets now.
    static void viewChanged() { ++views_; }

private:
    struct Claim {
        Node* node;
        TouchListenerPtr listener;
    };
    struct Finger {
        Touch touch;
        std::vector<Claim> claims;
    };

    struct Tap {
        Vec2 position;
        double time;
        int views;
    };

    bool isSecondTap(Vec2 position);
    static void collect(Node& node, Vec2 position, std::vector<Claim>& listeners);
    Finger* finger(int id);
    void finish(int id, std::function<void(const Touch&)> TouchListener::*callback);

    std::vector<std::unique_ptr<Finger>> fingers_;
    std::optional<Tap> lastTap_;
    static inline int views_ = 0;
};
