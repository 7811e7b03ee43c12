#include "app/product/ludo/views/result/ResultHead.h"

#include "app/product/ludo/views/common/BoardPicture.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

std::string pieceColour(const GameUser& room, long long playerId)
{
    const PlayerInfo* player = room.getPlayerInfo(playerId);
    return player ? BoardPicture::getArt(player->seatId).colour : "ludo";
}

void showResultHead(Node& row, const GameUser& room, long long playerId, float size)
{
    if (auto* ring = row.find<Sprite>("ring"))
        ring->setPicture("#ludo_result_ring_" + pieceColour(room, playerId) + ".png");
    Node* head = row.find("head");
    head->add<Sprite>("#ludo_result_head.png")->setSize({size, size});
    const PlayerInfo* player = room.getPlayerInfo(playerId);
    const std::string icon = player ? player->getIcon() : "";
    if (room.isOffline() && icon.empty())
        head->add<Sprite>("#ludo_result_face_" + pieceColour(room, playerId) + ".png")->setSize({size, size});
    else
        GlobalLoadHeadHandle(head, playerId, icon, size);
}

void showResultName(Label& label, const std::string& name, float width)
{
    constexpr float kSmallest = 0.8f;
    label.setText(name);
    if (label.size().width * kSmallest <= width)
        label.fit(width);
    else
        showFitting(label, name, width);
}

} // namespace ludo
