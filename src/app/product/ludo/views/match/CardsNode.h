#pragma once

#include "app/product/ludo/views/common/BoardPicture.h"
#include "engine/nodes/Sprite.h"

#include <functional>

namespace ludo {

/// A piece of Ludo, in its seat's colour.
class CardsNode : public Node {
public:
    CardsNode(int seat, int viewSeat, int id);

    /// The owner's seat at the table, and the corner of the screen in which it is shown: see RoadType.
    const int seat;
    const int viewSeat;
    /// Which of its owner's pieces this is, from 0 to 3.
    const int id;

    std::function<void()> func_click;
    /// Lights the piece up if it may move (`movable`). If the player is the one who moves it (`mine`), they can then
    /// touch it.
    void refreshStateRequest(bool movable, bool mine = true);
    bool canBeTouched() const { return card_->isClickable; }

    /// Lets the piece hop on the spot and land, while its shadow stays on the board.
    void hop(int times, float secondsEach);
    /// Lets the piece slide to where it has just been put, from where it stood before.
    void slideFrom(Vec2 place, float scale);
    /// Changes the piece's picture to the one for this cell: in its base, a piece is larger than on the track.
    void showOn(int cell);
    /// Marks the piece as the upper one of a pair, or removes the mark.
    void showPair(bool paired);

protected:
    void onEnter() override;

private:
    void click();

    const BoardPicture::Art& art_;
    Node* card_; // the area that takes touches; the piece's picture and its shadow are in it
    Sprite* picture_;
    Ref<Node> anim_;
    Ref<Node> dzBg_;
    Ref<Node> two_;
    double lastClick_ = -1;
};

} // namespace ludo
