#pragma once

#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Progress.h"
#include "update/SplashStyle.h"

#include <string>

/// What a player sees first: the art of the launched game, and how much of its files has arrived.
class UpdateSplash : public Node {
public:
    /// `gameId` is 0 while the game is not known.
    explicit UpdateSplash(int gameId);

    void setPercent(float percent);
    void setStatus(const std::string& status);
    /// Shows a text for two seconds. If one is still showing, keeps that one for two more seconds instead.
    void showTip(const std::string& text);
    /// Lets the large pictures leave the memory together with this view.
    void releasePictures() const;

private:
    void onEnter() override;
    void addArt();
    void addProgress();
    std::string art(const char* part) const;
    void shrinkToScreen(Node& node) const;

    const int gameId_;
    SplashStyle style_;
    Size screen_;
    Ref<Progress> bar_;
    Ref<Label> percent_;
    Ref<Label> status_;
    Ref<NineSlice> tip_;
};
