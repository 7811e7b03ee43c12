#include "app/product/yahtzee/views/panel/FaceOff.h"

#include "app/product/yahtzee/views/match/Board.h"
#include "app/product/yahtzee/views/match/Face.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/Stamp.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <utility>

namespace yahtzee {

namespace {

constexpr float kFaceOffFace = 200, kFaceOffName = 230;
constexpr float kSweepFrom = -120, kSweep = 240, kSweepSeconds = 0.25f;
constexpr float kClash = 0.25f, kRebound = 0.15f, kLeave = 0.2f;
constexpr const char* kSides[] = {"node_player1", "node_player2"};

/// Lets a side come from beyond the screen, hit the other one, and bounce back to its place.
void clash(Node& side, Vec2 middle)
{
    constexpr float kFar = 3.2f, kTouch = 0.5f;
    const Vec2 way = side.position() - middle;
    side.setPosition(middle + way * kFar);
    side.run(sequence(::moveTo(kClash, middle + way * kTouch), ease(Ease::BackOut, ::moveTo(kRebound, middle + way))));
}

} // namespace

void FaceOff::onEnter()
{
    constexpr float kShown = 0.8f;
    add(Layout::loadPopup("layout/yahtzee/Layer_Yahtzee_Game_Welcome.csb"));
    if (const PlayerInfo* me = room_.getMyInfo())
        show(*find(kSides[0]), *me);
    if (const PlayerInfo* opponent = room_.getOpponent())
        show(*find(kSides[1]), *opponent);
    Node& vs = *find("vs");
    for (const char* side : kSides)
        clash(*find(side), vs.position());
    stamp(vs, kClash - kStampFalls);
    Node& rays = *find("img_guang");
    const float scale = rays.scale();
    rays.setScale(0);
    rays.run(sequence(wait(kClash), ease(Ease::QuadOut, scaleTo(kRebound, scale))));
    rays.run(forever(rotateBy(4, 360)));
    delayCallBack(this, kShown, [this] { leave(); });
}

/// Sends both to their seats. From now on, touches reach the board.
void FaceOff::leave()
{
    if (!std::exchange(isClickable, false))
        return;
    for (const char* name : kSides) {
        Node& side = *find(name);
        const Vec2 seat = side.parent()->toLocal(board_.part(name).toScreen({}));
        side.stopActions();
        side.run(together(ease(Ease::QuadIn, ::moveTo(kLeave, seat)), scaleTo(kLeave, 0.3f)));
    }
    for (const char* part : {"dusk", "img_guang", "vs"})
        find(part)->run(fadeOut(kLeave));
    run(sequence(wait(kLeave), removeSelf()));
}

void FaceOff::show(Node& side, const PlayerInfo& player)
{
    showFitting(*side.find<Label>("label_name"), playerName(room_, player), kFaceOffName);
    Node& head = *side.find("head");
    showFace(head, room_, player, kFaceOffFace);
    auto shape = std::make_unique<Sprite>("#ya_head_bg.png");
    shape->setSize({kFaceOffFace, kFaceOffFace});
    Node* light = head.add<Clip>(std::move(shape))->add<Sprite>("#ya_guang_shan.png");
    light->setPosition(kSweepFrom, 0);
    light->run(sequence(wait(kClash + kRebound), moveBy(kSweepSeconds, {kSweep, 0})));
}

} // namespace yahtzee
