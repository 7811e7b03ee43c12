#pragma once

#include "app/product/ludo/views/common/BoardPicture.h"
#include "engine/nodes/Sprite.h"

#include <functional>

namespace ludo {

/// A piece of Ludo, in its seat's colour.
class CardsNode : public Node {
public:
    CardsNode(int seat, int viewSeat, int id);

    /// Whose it is, by colour and by corner of the screen.
    const int seat;
    const int viewSeat;
    /// 0 to 3.
    const int id;

    /// The player has touched the piece, which may move.
    std::function<void()> func_click;
    /// Lights the piece up while it may move; `mine` ones can be touched.
    void refreshStateRequest(bool movable, bool mine = true);
    /// A touch on it would be heard.
    bool canBeTouched() const { return card_->isTouched; }

    /// A piece is larger in its base than on its way.
    void showOn(int cell);
    /// The upper piece of a pair tells so.
    void showPair(bool paired);

protected:
    void onEnter() override;

private:
    void click();

    const BoardPicture::Art& art_;
    Node* card_; // what can be touched, with the picture in it
    Sprite* picture_;
    Ref<Node> anim_;
    Ref<Node> dzBg_;
    Ref<Node> two_;
    double lastClick_ = -1;
};

} // namespace ludo
