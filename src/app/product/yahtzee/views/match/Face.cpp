#include "app/product/yahtzee/views/match/Face.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Avatars.h"
#include "engine/nodes/Clip.h"

namespace yahtzee {

Node& showFace(Node& place, const GameUser& room, const PlayerInfo& player, float size)
{
    place.removeChildren();
    auto shape = std::make_unique<Sprite>("#ya_head_bg.png");
    shape->setSize({size, size});
    Node& face = *place.add<Clip>(std::move(shape));
    if (room.getKind() != RoomKind::Stage || room.isMe(player)) {
        GlobalLoadHeadHandle(&face, player.playerId, player.getIcon(), size);
        return face;
    }
    auto* pet = face.add<Sprite>("#" + YahtzeeConfigHelp::getItemIcon(player.petId));
    if (pet->size().width > 0)
        pet->setScale(size / pet->size().width);
    return face;
}

} // namespace yahtzee
