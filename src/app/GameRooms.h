#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/models/BaseUser.h"

#include <functional>
#include <memory>
#include <string>

/// What each game provides for its matches: the model of a room, and ways in, which connect to the game server and open
/// the match scene once it lets the player in. The games register theirs in their source files, so that nobody here has
/// to know them:
///
///     REGISTER_ROOM_MODEL(GAME_LUDO_ID, GameUser);
///     REGISTER_ROOM_ENTRY(Ludo, gotoRoomScene);
class GameRooms {
public:
    using MakeModel =
        std::function<std::shared_ptr<BaseUser>(long long playerId, long long aid, const std::string& sessionId)>;
    using Enter = std::function<void(const GameEntryArgs&)>;
    enum Entry { Ludo, LudoTeam, Baloot, BalootMatch, Yahtzee, Guess, Spy };

    static bool addModel(int gameId, MakeModel make);
    static bool addEntry(Entry entry, Enter enter);

    static void enter(Entry entry, const GameEntryArgs& args);
    /// Tells the player that the client lacks what was to open.
    static void sayMissing(const std::string& what);
};

/// Makes the room model of a game from the account, as the new `app->gameUser`. An id that no game has is taken for
/// Ludo's. Nothing, and the old model stays, when nobody is logged in or the game is missing: the player has been told.
BaseUser* createPlayerObj(int gameId);

/// Takes the player into the match of a reply that names a `gameServer` and a `room`. Ludo and Baloot only get their
/// room model, since they are entered in their own ways.
void gotoGameScene(const nlohmann::json& reply, bool isLogin = false);

#define REGISTER_ROOM_MODEL(gameId, Model)                                                                             \
    [[maybe_unused]] static const bool registeredModel_##gameId =                                                      \
        GameRooms::addModel(gameId, [](long long playerId, long long aid, const std::string& sessionId) {              \
            return std::make_shared<Model>(playerId, aid, sessionId);                                                  \
        })
#define REGISTER_ROOM_ENTRY(entry, function)                                                                           \
    [[maybe_unused]] static const bool registeredEntry_##entry = GameRooms::addEntry(GameRooms::entry, function)
