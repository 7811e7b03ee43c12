#pragma once

#include "engine/nodes/ColorLayer.h"

#include <string>

/// The waiting view: covers the screen and takes every touch until its owner removes it.
class Loading : public ColorLayer {
public:
    /// Shows it above everything else. Without a text it says "Loading..." with jumping letters. Nothing when no scene
    /// runs.
    static Loading* show(const std::string& text = {}, int zOrder = 1000);

    explicit Loading(std::string text = {});

protected:
    void onEnter() override;

private:
    void addSign();
    void addJumpingLetters();

    std::string text_;
};
