#pragma once

#include "app/product/guess/model/GameUser.h"
#include "engine/scene/Node.h"

#include <functional>

namespace guess {

/// The buttons of those who watch: to give the drawer a flower, throw an egg, save the picture or share it.
class WatcherButtons : public Node {
public:
    struct Actions {
        std::function<void()> giveFlower;
        std::function<void()> throwEgg;
        std::function<void()> save;
        std::function<void()> share;
    };
    /// `layout`: the node in which the buttons lie.
    WatcherButtons(const GameUser& room, Node& layout, Actions actions)
        : room_(room), layout_(layout), actions_(std::move(actions))
    {
    }

    void setShown(bool shown) { layout_.find("btn_node1")->setVisible(shown); }

protected:
    void onEnter() override;

private:
    void handOver(const std::function<void()>& action, const char* tooEarly);

    const GameUser& room_;
    Node& layout_;
    const Actions actions_;
    bool isBusy_ = false;
};

/// Disables a button for some seconds.
void restButton(Node& button, float seconds);

} // namespace guess
