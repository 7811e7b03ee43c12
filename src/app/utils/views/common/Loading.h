#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <string>

/// The waiting view: covers the screen and takes every touch until its owner removes it.
class Loading : public PopUpBaseMask {
public:
    /// Shows it above everything else. Without a text it says "Loading..." with jumping letters. Nothing when no scene
    /// runs.
    static Loading* show(const std::string& text = {}, int zOrder = 1000);

    explicit Loading(std::string text = {});

    /// Takes the place of the letters, or of the text before.
    void setString(const std::string& text);

protected:
    void onEnter() override;

private:
    void addFigure();
    void addJumpingLetters();
    void showWords(std::unique_ptr<Node> words);

    std::string text_;
    Ref<Node> words_;
};
