#pragma once

#include "app/host/HostText.h"
#include "engine/scene/Node.h"

/// Shares a picture of what the player has reached, such as the result of a match. For the picture, a card lies over
/// the result, until the host app has answered. If no answer comes for some seconds, a tap closes the card. If the
/// player shares again, the first picture is used once more.
class ResultShare {
public:
    /// What becomes of the picture once the result has left the stage. Keep it where the result closes by itself: the
    /// host app may still be reading the picture then.
    enum Afterwards { RemovePicture, KeepPicture };

    /// `result` is the view over which the card lies.
    explicit ResultShare(Node& result, HostText title = {}, Afterwards afterwards = RemovePicture);

    /// Shows the card and shares a picture of the screen. The button cannot be pressed while the picture is being
    /// taken.
    void share(std::unique_ptr<Node> card, Node& button);

private:
    void take(const Ref<Node>& button);
    void hand(const std::string& picture);
    void letClose();

    Node& result_;
    const HostText title_;
    Ref<Node> card_;
    std::string picture_; // the file of the picture; "" until that has been taken
    ActionRun limit_;
};
