#pragma once

#include "app/product/guess/model/GameUser.h"
#include "engine/scene/Node.h"

namespace guess {

/// What shows while a word is being chosen: the drawer sees the words, and the others see who chooses.
class WordPanel : public Node {
public:
    /// `layout`: the match's layout, which contains the panel's nodes.
    WordPanel(GameUser& room, Node& layout) : room_(room), layout_(layout) {}

    void showOffer();
    void showDrawer();
    void hide();

protected:
    void onEnter() override;

private:
    Node& own() const { return *layout_.find("xuanci_bg"); }
    Node& others() const { return *layout_.find("xuanci_show_bg"); }

    GameUser& room_;
    Node& layout_;
    const Node* tapped_ = nullptr;
};

} // namespace guess
