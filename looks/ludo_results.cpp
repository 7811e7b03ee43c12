#include "app/product/ludo/views/result/LudoShareTeamView.h"
#include "app/product/ludo/views/result/LudoShareView.h"
#include "engine/nodes/Sheets.h"
#include "looks/Look.h"
#include "looks/LudoRooms.h"
#include "looks/Sky.h"

using namespace ludo;

namespace {

GameUser& enterRoom(Scene& scene, RoomKind kind = FourPlayers)
{
    GameUser& room = openRoom<GameUser>();
    hear(makeRoomInfo(kind));
    Sheets::use(scene, "resources_sd/ludo_common resources_sd/ludo_game resources_sd/ludo_game_head");
    addSky(scene);
    return room;
}

} // namespace

LOOK(ludo_share, "ludo/share/solo")
{
    GameUser& room = enterRoom(scene);
    hear(Ranks{{{kFaces[0].id, 1, true}}});
    scene.add<LudoShareView>(room, makeResult(true));
}

LOOK(ludo_share_second, "ludo/share/second")
{
    Result end = makeResult(true);
    std::swap(end.ranking[0][0].idx, end.ranking[0][1].idx);
    scene.add<LudoShareView>(enterRoom(scene), end);
}

LOOK(ludo_share_team, "ludo/share/team")
{
    scene.add<LudoShareTeamView>(enterRoom(scene, TeamUp), makeTeamResult(true));
}
