#pragma once

#include "app/host/HostText.h"
#include "engine/scene/Node.h"

/// Shares the end of a match as a picture: a card covers the result, is taken, and stays until the host has answered.
/// One that does not answer keeps nobody: after a while, a tap closes the card. The first picture serves whenever the
/// player shares again.
class ResultShare {
public:
    /// `result` shows how the match has ended. When the player closes it, it removes the picture with
    /// removeSceneScreenShotHad.
    explicit ResultShare(Node& result, HostText title = {}) : result_(result), title_(std::move(title)) {}

    /// The button rests while the picture is being taken.
    void share(std::unique_ptr<Node> card, Node& button);

private:
    void take(Node& button);
    void hand(const std::string& picture);
    void letClose();

    Node& result_;
    const HostText title_;
    Ref<Node> card_;
    std::string picture_; // once it has been taken
    ActionRun limit_;
};
