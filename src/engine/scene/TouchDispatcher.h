#pragma once

#include "engine/scene/Touch.h"

#include <optional>
#include <vector>

class Node;

/// Finds who hears a touch and remembers who has claimed it. Stage feeds it.
class TouchDispatcher {
public:
    /// Points that a finger needs to hit something. Whatever is smaller has this much room, as far as it lies free.
    static constexpr float kFinger = 88;

    /// Asked first: a finger that is not heard changes nothing.
    bool hears(Node& root, int id, Vec2 position);
    /// He has tapped while the scene changes, and not seen what lies there next.
    void passOver(Vec2 position);
    /// Nor has he who has tapped just before, or whose finger is still down.
    void sceneChanged();
    /// What he has tapped during a frame, the stage hears at its end, with the time of its beginning.
    void frameEnded();
    void began(Node& root, int id, Vec2 position);
    void moved(int id, Vec2 position);
    void ended(int id, Vec2 position);
    void cancelled(int id);
    void takeOver(TouchListener& listener);
    /// From all that lies below this node.
    void takeBack(const Node& cover);
    /// The mouse wheel: the topmost node that it can move hears of it, but none that a finger could not reach.
    static void wheelTurned(Node& root, Vec2 position, Vec2 notches);

    /// What a finger would press there: the topmost button that it meets, else a small one beside it.
    static const Node* buttonAt(Node& root, Vec2 position);
    /// All that can be pressed now, whether or not something lies over it.
    static std::vector<const Node*> buttonsIn(const Node& root);

    /// A view has come or gone. Who taps twice means what the first tap met: the second one does not reach what it
    /// meets now.
    static void viewChanged() { ++views_; }

private:
    struct Claim {
        Node* node;
        TouchListenerPtr listener;
        Vec2 shift; // from the finger to the place that it means

        void hear(const std::function<void(const Touch&)>& callback, const Touch& touch) const;
    };
    struct Finger {
        Touch touch;
        std::vector<Claim> claims;
        double since = 0;
        bool isOnGrey = false; // a button that cannot be pressed now
        bool isBlind = false;  // the scene has changed below it
    };

    struct Tap {
        Vec2 position;
        double time;
        int views;
        bool hasPressed; // a button, with this tap or one just before it; or the scene has changed
        bool isBlind;    // he has tapped on since the scene has changed
        bool isNew = true;
    };

    bool comesTooSoon(Vec2 position, const Node* button);
    bool isSamePlace(Vec2 position) const;
    void remember(const Finger& tap);
    static bool isGrey(const Claim& claim, Vec2 position);
    static bool keeps(const Claim& claim, Vec2 position);
    bool giveWay(const Claim& claim, Vec2 position);
    static void collect(Node& node, Vec2 position, std::vector<Claim>& listeners);
    static const Node* buttonAt(const std::vector<Claim>& asked, Vec2 position);
    static void cancel(const Claim& claim, const Touch& touch);
    Finger* finger(int id);
    void finish(int id, std::function<void(const Touch&)> TouchListener::*callback);

    std::vector<std::unique_ptr<Finger>> fingers_;
    std::optional<Tap> lastTap_;
    static inline int views_ = 0;
};
