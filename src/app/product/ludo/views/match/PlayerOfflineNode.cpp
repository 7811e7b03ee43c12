#include "app/product/ludo/views/match/PlayerOfflineNode.h"

#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "engine/nodes/Label.h"

namespace ludo {

void PlayerOfflineNode::onEnter()
{
    PlayerNode::onEnter();
    if (viewSeat == 1)
        for (const char* name : {"refresh_cont", "auto"})
            part(name).setVisible(false);
}

void PlayerOfflineNode::onHead()
{
    if (!playerModel || playerModel->isOffLine || scene_.room().isOver())
        return;
    const auto onAnswer = [this](int answer) {
        if (answer)
            scene_.room().ask(AskLeave{playerModel->playerId});
    };
    const char* question = scene_.room().isTeam ? "REMOVE_TEAM_PLAYER" : "REMOVE_PLAYER"; // a removal ends a team match
    PopUpLudoAlert::ask(scene_, question_, question, onAnswer, playerModel->nickname);
}

void PlayerOfflineNode::showLeft()
{
    PlayerNode::showLeft();
    head_.removeFace();
    dynamic_cast<Label&>(part("name")).setText("");
    part("plate").setVisible(false);
}

} // namespace ludo
