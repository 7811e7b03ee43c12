#pragma once

#include "engine/scene/Node.h"

class Label;
class Sprite;
class UserData;

/// Keeps an amount in a hall's header up to date. It counts to each new value, and when the player has got something,
/// coins or gems fly into it. What comes while a popup hides it waits for the popup's end: a prize flies on from where
/// it stood in its box.
class Balance : public Node {
public:
    /// `sign`: the node with a picture and a label for the amount. `event`: what tells that `amount` has changed.
    Balance(Node& sign, const char* event, long long (UserData::*amount)() const);

protected:
    void onEnter() override;

private:
    void follow();
    void count();
    void show(long long amount);
    void throwCoins();
    void greetCoins();

    Node& sign_;
    Label& label_;
    Sprite& coin_;
    const char* const event_;
    long long (UserData::*const amount_)() const;
    long long shown_ = 0;  // on its way to target_
    long long target_ = 0; // what the account had when the player last saw it change
    long long most_ = 0;   // the highest of the last second's targets
    ActionRun counting_, settling_;
    Timer waiting_;
};
