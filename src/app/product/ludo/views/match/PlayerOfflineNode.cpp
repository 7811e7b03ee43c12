#include "app/product/ludo/views/match/PlayerOfflineNode.h"

#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/KW.h"
#include "app/utils/event/SceneEvent.h"
#include "engine/nodes/Label.h"

namespace ludo {

PlayerOfflineNode::PlayerOfflineNode(TolvaneGameScene& scene, Node& target, int viewSeat, bool isGuide)
    : PlayerNode(scene, target, viewSeat), isGuide_(isGuide)
{
}

void PlayerOfflineNode::onEnter()
{
    PlayerNode::onEnter();
    if (seatId == 1)
        for (const char* name : {"refresh_cont", "auto"})
            part(name).setVisible(false);
    if (isGuide_)
        followGuide();
}

/// It points at the dice itself, and rolls them for the opponent.
void PlayerOfflineNode::followGuide()
{
    part("side_bar").setOpacity(0);
    if (seatId == 3)
        GameEvent::addEventListener(GameEvent::LUDO_GUIDE_STATE_13, *this,
                                    [this](const Event&) { requestTouchRollShaiZiHandle(); });
}

void PlayerOfflineNode::onHeadClickHandle()
{
    if (isGuide_ || !playerModel || playerModel->isOffLine || scene_.isOver())
        return;
    KW::remove(question_);
    auto* question = add(std::make_unique<PopUpLudoAlert>("REMOVE_PLAYER"), 101);
    question->setClickHandle([this](int answer) {
        KW::remove(question_);
        if (answer)
            dispatchEvent(SceneEvent::request41, {{"playerId", playerModel->playerId}});
    });
    question_ = question;
}

void PlayerOfflineNode::register_request_42()
{
    PlayerNode::register_request_42();
    KW::remove(part("btn_head_bg").child("mask"));
    part("btn_head_bg_win").setGrey(true);
    part("btn_head_bg").setColor({127, 127, 127});
    dynamic_cast<Label&>(part("name")).setText("");
    part("plate").setVisible(false);
}

} // namespace ludo
