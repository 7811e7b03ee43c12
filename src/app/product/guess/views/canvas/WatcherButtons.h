#pragma once

#include "app/product/guess/model/GameUser.h"
#include "engine/scene/Node.h"

#include <functional>

namespace guess {

class WatcherButtons : public Node {
public:
    struct Actions {
        std::function<void()> giveFlower;
        std::function<void()> throwEgg;
        std::function<void()> save;
        std::function<void()> share;
    };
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

void restButton(Node& button, float seconds);

} // namespace guess
