#include "app/product/baloot/views/BalootGameBackScene.h"

#include "app/utils/models/UserData.h"
#include "engine/scene/Stage.h"

namespace baloot {

namespace {

/// Makes a room for the player who is logged in. They have to be the player who made the record, which has nobody
/// else's cards.
GameEntryArgs openRoom(GameEntryArgs args)
{
    const UserData& user = *app->userData;
    app->gameUser = std::make_shared<RecordedRoom<GameUser>>(user.playerId, user.aid, user.sessionId);
    app->gameUser->setKey({kTournamentLogin});
    return args;
}

} // namespace

BalootGameBackScene::BalootGameBackScene(const GameEntryArgs& args) : BalootRaceGameScene(openRoom(args)) {}

void BalootGameBackScene::begin()
{
    const Size screen = Stage::get().size();
    record_.play(*this, room(), {{screen.width - 60, screen.height - 150}, 2});
}

REGISTER_VIEW("app.product.baloot.views.BalootGameBackScene", BalootGameBackScene);

} // namespace baloot
