#pragma once

#include "engine/layout/Length.h"
#include "engine/scene/Node.h"

#include <array>
#include <limits>

/// Keeps a node where its layout file wants it, relative to the parent's size.
class Placement {
public:
    enum Side { X, Y, Width, Height };

    /// Sets a position or size. Points take effect at once and are the same on every screen. A share of the parent's
    /// side takes effect when the parent is given a size, or with fit().
    static void set(Node& node, Side side, Length length);
    /// Limits a width that is given as a share of the parent's.
    static void setWidest(Node& node, float points);
    /// Works out the positions and sizes below `root` that depend on a parent's size. What code has changed stays.
    static void fit(Node& root);
    /// The same for the children alone, after the parent has been given another size.
    static void fitChildren(Node& parent);
    /// Works out anew the position and size of this node alone, in a parent of this size.
    static void fitInto(Node& node, Size parent);
    /// Moves a node after its parent has changed its size. A position in points grows and shrinks with the parent.
    static void scale(Node& node, Size before, Size now);
    /// Fits a whole scene to a window that has taken another shape. Nodes that a file has placed go where it would have
    /// put them on the new screen. Nodes that code has placed keep their distance from their position in the file, if
    /// that is near and a share of the parent's size, otherwise from the nearest edge or the middle. Nodes that code
    /// has made as wide or as high as their parent stay so.
    static void followScreen(Node& scene, Size before, Size now);

    /// What is mirrored while the interface is read from the right: nothing, the node's place, or its picture as well.
    enum class Mirror { No, Place, Picture };
    static void setMirror(Node& node, Mirror mirror);
    static void changeSides(Node& parent, bool fromRight);

private:
    struct Rule {
        Length length;
        float most = std::numeric_limits<float>::max();
        float applied = 0;
        bool wasApplied = false;

        void apply(Node& node, Side side, Size parent);
    };
    /// What followScreen() notes of a position or size before it moves the nodes.
    struct Kept {
        Length length;
        float value = 0;
        float room = 0; // the parent's size when the value was noted

        void apply(Node& node, Side side, float now);
    };
    /// The rule by which this side follows the parent's size. Null when the file gives none, or code has set another
    /// value meanwhile.
    static Rule* ruleOf(const Node& node, Side side);
    bool isPlaced() const { return rules_[X].length.relative() || rules_[Y].length.relative(); }
    static bool hasOwnPoints(const Node& node, Side side);
    static Size roomIn(const Node& node, Size around);
    static void noteBelow(const Node& parent, Size inside);
    static void note(Node& node, Side side, float room);
    static void followBelow(const Node& parent, Size inside);
    static void follow(Node& node, Size room);
    static void callHooks(Node& node, Size around);
    static Placement& of(Node& node);
    void changeSide(Node& node, Size parent);

    std::array<Rule, 4> rules_;
    std::array<Kept, 4> kept_;
    Mirror mirror_ = Mirror::No;
    bool isMirrored_ = false;
};
