#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <functional>
#include <memory>
#include <string>

/// The waiting view: lies over the scene and takes every touch until its owner removes it.
class Loading : public PopUpBase {
public:
    /// Shows it above everything else. Without a text it says "Loading..." with jumping letters. Nothing when no scene
    /// runs.
    static Loading* show(const std::string& text = {}, int zOrder = 1000);

    explicit Loading(std::string text = {});

    /// Takes the place of the letters, or of the text before.
    void setString(const std::string& text);
    /// The line is cut: the toy calls into the distance.
    void callOut();
    /// A button comes in below the words. The back key does the same, but in a match, where that gives up his stake.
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

/// Somebody waits for an answer. The player sees so until nobody holds one any more: over everything, but in a match
/// only inside what he has opened, since nothing else may lie over the board.
class Wait {
public:
    Wait();
    ~Wait() { end(); }
    Wait(const Wait&) = delete;
    void end() { view_.reset(); }

private:
    std::shared_ptr<void> view_; // of all who wait
};

/// The game's toy, small, in the middle of a view that has yet to hear what it is to show. It takes no touch, so that
/// the view can be closed meanwhile.
class WaitingSign : public Node {
public:
    /// Who has waited already sees it at once.
    explicit WaitingSign(bool isLate = false) : isLate_(isLate) {}
    /// Nothing for a view that has gone.
    static Node* addTo(const Ref<Node>& view);

protected:
    void onEnter() override;

private:
    const bool isLate_;
};

/// What shows that the player has to wait for pictures, as Opening::makeSign: the sign that they have seen up to now,
/// or else, once it has taken long, a small one.
std::unique_ptr<Node> goOnWaiting(bool isLong);

/// Adds the game's toy on its stage, "ttf_content" for words below it, and a hidden "btn_give_up".
void addWaiting(Node& view);
