#include "app/product/yahtzee/views/panel/FaceOff.h"

#include "app/product/yahtzee/views/match/Face.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

namespace {

constexpr float kFaceOffFace = 200, kFaceOffName = 230;
constexpr float kSweepFrom = -120, kSweep = 240, kSweepSeconds = 0.25f;

} // namespace

void FaceOff::onEnter()
{
    constexpr float kLeast = 1, kMost = 1.8f, kLook = 0.1f;
    add(Layout::loadPopup("layout/yahtzee/Layer_Yahtzee_Game_Welcome.csb"));
    find("img_guang")->run(forever(rotateBy(4, 360)));
    if (const PlayerInfo* me = room_.getMyInfo())
        show(*find("node_player1"), *me);
    if (const PlayerInfo* opponent = room_.getOpponent())
        show(*find("node_player2"), *opponent);
    run(sequence(wait(kMost), removeSelf()));
    delayCallBack(this, kLeast, [this] {
        every(kLook, [this] {
            if (room_.operatorId)
                remove();
        });
    });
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
    light->run(moveBy(kSweepSeconds, {kSweep, 0}));
}

} // namespace yahtzee
