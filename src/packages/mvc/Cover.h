#pragma once

#include "engine/scene/Ref.h"

#include <vector>

class Node;

/// Base of the views that lie over a scene and keep touches from it: popups, waiting views, hints, the chat. What lets
/// every touch through, such as a toast or a banner, is no cover.
class Cover {
public:
    virtual ~Cover() = default;

    /// All covers that show, in the order in which they are drawn.
    static std::vector<Cover*> all();
    static Cover* top();
    /// The topmost cover over this node, or null. Hints do not count.
    static Cover* over(const Node& node);
    /// Whether any cover is open, apart from hints.
    static bool isAnyOpen();
    /// Closes all covers for which isPastime() is true. Returns false when none was open.
    static bool closePastimes();

    /// Called for the back key. Subclasses close the cover here, or end what the player can begin again, such as a
    /// search. What can't be undone, or costs a stake, needs a tap.
    virtual void onBack() {}
    /// Whether the cover closes when the match needs the player's attention, as in their turn.
    virtual bool isPastime() const { return false; }
    /// Whether the cover belongs to a tutorial, which shows it and takes it away.
    virtual bool isHint() const { return false; }

    /// Removes the cover when `owner` leaves the stage.
    void belongTo(Node& owner);
    Node& node();
};
