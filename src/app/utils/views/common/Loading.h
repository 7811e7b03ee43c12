#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <memory>
#include <string>

/// The waiting view: lies over the scene and takes every touch until its owner removes it.
class Loading : public PopUpBase {
public:
    /// Shows the waiting view over the running scene. Without a text it says "Loading...". Returns null when no scene
    /// runs.
    static Loading* show(const std::string& text = {}, int zOrder = 1000);

    explicit Loading(std::string text = {});

    void setString(const std::string& text);
    /// Lets the game's toy in this view call out, as a sign that the line is lost.
    void callOut();
    /// Adds a button below the words. Outside a match, the back key does the same as the button.
    void offer(const std::string& text, std::function<void()> onClick);
    void onBack() override;

protected:
    void onEnter() override;

private:
    void addJumpingLetters();

    std::string text_;
    bool callsOut_ = false;
    Ref<Node> letters_;
    std::function<void()> onOffer_;
};

/// A wait for an answer. While there is any, the player sees a sign: over the scene, but in a match only inside an open
/// popup, since nothing else may lie over the board.
class Wait {
public:
    Wait();
    ~Wait() { end(); }
    Wait(const Wait&) = delete;
    void end() { view_.reset(); }
    /// The waiting view that lies over the scene while anything is waited for, or null.
    static Loading* shown();

private:
    std::shared_ptr<void> view_; // shared by all waits
};

/// A small sign that the player has to wait: the game's toy in the middle of a view. It takes no touch, so that they
/// can close the view meanwhile.
class WaitingSign : public Node {
public:
    /// `isLate`: the player has waited for a while already, and sees the sign at once.
    explicit WaitingSign(bool isLate = false) : isLate_(isLate) {}
    /// Adds the sign to the middle of a view. Returns null when the view has gone.
    static Node* addTo(const Ref<Node>& view);

protected:
    void onEnter() override;

private:
    const bool isLate_;
};

/// Makes the sign that asks the player to wait for pictures: see Opening::makeSign. Returns the waiting view if the
/// player has just seen one. If not, returns a small sign after a long wait, and null before.
std::unique_ptr<Node> goOnWaiting(bool isLong);

/// Adds the contents of the waiting view: the game's moving toy, the label "ttf_content" below it, and the hidden
/// button "btn_give_up".
void addWaiting(Node& view);
