#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <functional>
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
    /// A button comes in below the words.
    void offer(const std::string& text, std::function<void()> onClick);

protected:
    void onEnter() override;

private:
    void addJumpingLetters();

    std::string text_;
    bool callsOut_ = false;
    Ref<Node> letters_;
};

/// Adds the game's toy on its stage, "ttf_content" for words below it, and a hidden "btn_give_up".
void addWaiting(Node& view);
