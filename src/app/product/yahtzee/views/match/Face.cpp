#include "app/product/yahtzee/views/match/Face.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Avatars.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

void showFace(Node& place, const GameUser& room, const PlayerInfo& player, float size)
{
    place.removeChildren();
    if (!room.isPet(player)) {
        GlobalLoadHeadHandle(&place, player.playerId, player.getIcon(), size);
        return;
    }
    auto* pet = place.add<Sprite>("#" + YahtzeeConfigHelp::getItemIcon(player.petId));
    if (pet->size().width > 0)
        pet->setScale(size / pet->size().width);
}

std::string playerName(const GameUser& room, const PlayerInfo& player)
{
    const PetConfig* pet = room.isPet(player) ? YahtzeeConfigHelp::getPetConfig(player.petId) : nullptr;
    return pet ? YahtzeeConfigHelp::getTip(pet->name) : player.nickname;
}

} // namespace yahtzee
