#pragma once

#include "app/product/guess/model/GameUser.h"
#include "engine/scene/Node.h"

class Puppet;

namespace guess {

/// What there is between two games: the fox, who says how many players are missing, what the last one pays, and the
/// ways to friends and rules.
class Lounge : public Node {
public:
    struct Actions {
        std::function<void()> invite;
        std::function<void()> showRules;
    };
    /// `layout` is that of the match.
    Lounge(const GameUser& room, Node& layout, Actions actions)
        : room_(room), layout_(layout), actions_(std::move(actions))
    {
    }

    void setShown(bool shown);
    /// The room has told who is here, and what a game costs.
    void refresh();
    /// The fox says how many players are missing, also when it has said so before.
    void speakAgain();

protected:
    void onEnter() override;

private:
    void showTexts();
    void speak();
    void fitSpeech();

    const GameUser& room_;
    Node& layout_;
    const Actions actions_;
    Puppet* fox_ = nullptr;
    size_t counted_ = 0;
};

} // namespace guess
