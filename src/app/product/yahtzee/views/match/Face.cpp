#include "app/product/yahtzee/views/match/Face.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Avatars.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

void showFace(Node& place, const GameUser& room, const PlayerInfo& player, float size)
{
    place.removeChildren();
    if (room.getKind() != RoomKind::Stage || room.isMe(player)) {
        GlobalLoadHeadHandle(&place, player.playerId, player.getIcon(), size);
        return;
    }
    auto* pet = place.add<Sprite>("#" + YahtzeeConfigHelp::getItemIcon(player.petId));
    if (pet->size().width > 0)
        pet->setScale(size / pet->size().width);
}

} // namespace yahtzee
