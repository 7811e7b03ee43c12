#include "app/product/ludo/model/GameUserOffline.h"

#include "app/GameIds.h"
#include "app/GameRooms.h"

namespace ludo {

void GameUserOffline::roomClear()
{
    GameUser::roomClear();
    referee.reset();
}

REGISTER_ROOM_MODEL(GAME_LUDO_ID_OFFLINE, GameUserOffline);

} // namespace ludo
