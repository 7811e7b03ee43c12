#pragma once

#include "engine/scene/Touch.h"

#include <optional>
#include <vector>

class Node;

/// Finds the listeners for a touch, and remembers which ones have claimed it.
class TouchDispatcher {
public:
    /// Width and height that a finger needs, in points. A smaller button gets as much room where nothing else lies.
    static constexpr float kFinger = 88;

    /// Returns false for a tap that comes too soon after the last one, and is to be ignored. To be asked before
    /// began().
    bool accepts(Node& root, int id, Vec2 position);
    /// Notes a tap that comes while the scene changes.
    void passOver(Vec2 position);
    /// Notes that the last tap, and the fingers that are still down, cannot have meant the new scene.
    void sceneChanged();
    /// Dates a new tap to the end of its frame, since the stage's clock only moves once in each frame.
    void frameEnded();
    void began(Node& root, int id, Vec2 position);
    void moved(int id, Vec2 position);
    void ended(int id, Vec2 position);
    void cancelled(int id);
    void takeOver(TouchListener& listener);
    void takeBack(const Node& cover);
    static void wheelTurned(Node& root, Vec2 position, Vec2 notches);

    /// The button that a finger at this position would press: the topmost one under the finger, or else a small one
    /// close to it. Null when there is none, or it cannot be pressed now.
    static const Node* buttonAt(Node& root, Vec2 position);
    /// All buttons that can be pressed now, whether or not something lies over them.
    static std::vector<const Node*> buttonsIn(const Node& root);

    /// Notes that a view has come or gone. If the player is in the middle of a double tap, the second tap is ignored,
    /// since it was meant for what lay there before.
    static void viewChanged() { ++views_; }

private:
    struct Claim {
        Node* node;
        TouchListenerPtr listener;
        Vec2 shift; // from a finger beside a button to a point inside it

        void hear(const std::function<void(const Touch&)>& callback, const Touch& touch) const;
    };
    /// What a finger has come down on, the weightiest last.
    enum class Met {
        Nothing,
        Button,   // even one that could not be pressed
        OldScene, // a scene that has changed since
    };
    struct Finger {
        Touch touch;
        std::vector<Claim> claims;
        double since = 0;
        Met met = Met::Nothing; // Button only for a grey one: remember() finds the others among the claims
    };

    struct Tap {
        Vec2 position;
        double time;
        int views;
        Met met; // by this tap or one just before it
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
