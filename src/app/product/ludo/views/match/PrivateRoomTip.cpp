#include "app/product/ludo/views/match/PrivateRoomTip.h"

#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/views/common/LightSweep.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"

namespace ludo {

void PrivateRoomTip::onEnter()
{
    panel_ = add(Layout::loadLayer("layout/ludo/Layer_Ludo_Private_Room_Tip.csb"))->find("tip_bg");
    codeHeight_ = panel_->find("text_room")->position().y;
    auto* start = panel_->find<Button>("btn_start");
    start->onClick = [this, start] {
        start->setEnabled(false);
        showLight(*start, false);
        notify(onStart);
    };
}

void PrivateRoomTip::showLight(Node& start, bool shown)
{
    constexpr float kEdge = 23; // without the button's shadow
    if (shown == bool(light_))
        return;
    KW::remove(light_);
    if (shown)
        light_ = start.add<LightSweep>("#ludo_hall_share_shape_3.png",
                                       Size{start.size().width - kEdge, start.size().height - kEdge});
}

void PrivateRoomTip::refresh()
{
    const PlayerInfo* me = room_.getMyInfo();
    const bool isOwner = me && me->seatId == 1;
    const size_t players = room_.roomPlayers.size();
    const bool isReady = room_.isTeamModel ? players == 4 : players > 1;

    auto* start = panel_->find<Button>("btn_start");
    start->setVisible(isOwner);
    start->setEnabled(isReady);
    start->setColor(isReady ? Color::white() : Color(127, 127, 127));
    showLight(*start, isOwner && isReady);
    GlobalLoadLanguageHandle(start, "START_GAME", false, true);
    panel_->find("text_msg")->setVisible(isOwner);
    GlobalLoadLanguageHandle(panel_->find("text_msg"),
                             room_.isTeamModel ? "TEAM_UP_GAME_NOTICE" : "START_GAME_LEAST_MSG", false, true);
    panel_->find("text_wait_msg")->setVisible(!isOwner);
    GlobalLoadLanguageHandle(panel_->find("text_wait_msg"), "WAITING_FOR_RED", false, true);

    // The caption and the number are centred together, and come lower when there is no button to make room for.
    constexpr float kGap = 10, kLower = 20;
    const float height = codeHeight_ - (isOwner ? 0 : kLower);
    auto* caption = panel_->find<Label>("text_room");
    auto* code = panel_->find<Label>("text_code");
    GlobalLoadLanguageHandle(caption, "TABLE_CODE", false, true);
    code->setText(std::to_string(room_.room_id));
    const float left = (panel_->size().width - caption->size().width - code->size().width - kGap) / 2;
    Node* first = UserData::isArLanguage() ? code : caption;
    Node* second = first == code ? caption : code;
    first->setPosition(left, height);
    second->setPosition(left + first->size().width + kGap, height);
}

} // namespace ludo
