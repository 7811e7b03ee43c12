#pragma once

#include "engine/scene/Ref.h"

#include <vector>

class Node;

/// Base of all that keeps touches from what lies below it: popups, waits, hints, the chat. Nobody keeps a list of what
/// is open, since it is all in the tree of the stage:
///
///     if (Cover* top = Cover::top()) top->onBack();
///
/// What lets every touch through, such as a toast or a banner, is none.
class Cover {
public:
    virtual ~Cover() = default;

    /// All that show, in the order in which they are drawn.
    static std::vector<Cover*> all();
    /// The last one of them, or nothing.
    static Cover* top();
    /// The topmost one that keeps touches from this node. A hint does not count: it has a hole for what it explains.
    static Cover* over(const Node& node);
    /// The player has opened something, or waits: hints would lie over it.
    static bool isAnyOpen();
    /// Closes what he has opened to pass the time, so that he does not miss his turn behind it. False when nothing was.
    static bool closePastimes();

    /// The back key goes back, and decides nothing. It closes this, or ends what the player can begin again, such as a
    /// search. What destroys something, refuses it for good or costs a stake needs a tap: of a question about that the
    /// key is no answer. What has no way back stays.
    virtual void onBack() {}
    /// It goes when the player's turn comes.
    virtual bool isPastime() const { return false; }
    /// A tutorial shows it, and takes it away.
    virtual bool isHint() const { return false; }

    /// It goes with this view, also where it lies beside it.
    void belongTo(Node& owner);
    Node& node();
};
