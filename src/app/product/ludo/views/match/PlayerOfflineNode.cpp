#include "app/product/ludo/views/match/PlayerOfflineNode.h"

#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/KW.h"
#include "engine/nodes/Label.h"

namespace ludo {

void PlayerOfflineNode::onEnter()
{
    PlayerNode::onEnter();
    if (seatId == 1)
        for (const char* name : {"refresh_cont", "auto"})
            part(name).setVisible(false);
}

void PlayerOfflineNode::onHead()
{
    if (!playerModel || playerModel->isOffLine || scene_.isOver())
        return;
    KW::remove(question_);
    auto* question = add(std::make_unique<PopUpLudoAlert>("REMOVE_PLAYER", playerModel->nickname), 101);
    question->setClickHandle([this](int answer) {
        KW::remove(question_);
        if (answer)
            scene_.room().ask(AskLeave{playerModel->playerId});
    });
    question_ = question;
}

void PlayerOfflineNode::showLeft()
{
    PlayerNode::showLeft();
    head_.removeFace();
    dynamic_cast<Label&>(part("name")).setText("");
    part("plate").setVisible(false);
}

} // namespace ludo
