#pragma once

#include "app/GameEntryArgs.h"
#include "app/GameIds.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/config/RowId.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/base/Color.h"
#include "update/SplashStyle.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

class BaseUser;
class GameAccount;

/// All that the shared code knows of a game, and how it differs from the others. What a game leaves out is as in Ludo.
///
/// Each game registers its own in a source file of its folder, so that nobody here has to know it:
///
///     Game baloot()
///     {
///         Game game{GAME_BALOOT_ID, "baloot"};
///         game.hall = "baloot/views/BalootHallScene";
///         return game;
///     }
///     REGISTER_GAME(baloot);
struct Game {
    int id = 0;
    /// As folders are named after it.
    std::string name;
    /// Its own sheets in the place of some that shared layouts name.
    std::map<std::string, std::string> sheets;

    // ---- Where it is played. What is missing has not been built yet, and the player is told.

    /// The view name of its hall.
    std::string hall;
    /// What hall and match are built from, so that their pictures are read while the player is on his way there.
    std::string hallLayout;
    std::string (*matchLayout)() = nullptr;
    void readHallAhead() const;
    void readMatchAhead() const;
    /// Makes the model of a room, mostly `Game::makeRoom<GameUser>`.
    std::function<std::shared_ptr<BaseUser>(long long playerId, long long aid, const std::string& sessionId)> room;
    /// Logs in to the game server for the room model that the caller has made, and opens the match scene once the
    /// server lets the player in.
    std::function<void(const GameEntryArgs& args)> match;
    /// Whether it is part of this client.
    bool isHere() const { return !hall.empty() || login.findsRoom; }
    /// What it keeps of the player's account: `Game::makeAccount<Account>`.
    std::function<std::unique_ptr<GameAccount>()> account;

    struct Line {
        float heartbeat = 15; // seconds
        /// A notice covers the scene while the connection comes back.
        bool notice = true;
        /// Logs in again as soon as the host says that there is a network. Without this the heartbeats tell whether the
        /// match has lost its line.
        bool heedsHost = false;
    } line;

    // ---- How a login leads to it

    struct Login {
        /// Back into a match that is under way: by its hall, where a player stays who is not let in, or at once.
        enum Way { ThroughHall, Straight, ThroughHallOnPhones };
        Way back = ThroughHall;
        /// There is no hall: the server finds a room at login, or the player cannot come in.
        bool findsRoom = false;
        /// What the hall is told when the client was opened for a private room, and the number of their hall.
        std::string privateRoom;
        int privateHall = 0;
        /// The text for who has too little gold to be let in.
        std::string tooPoor;
    } login;

    /// Into the rooms of a hall game leads only what the player has asked for: HttpRpcCode::rpcJoinRoom and
    /// rpcJoinPrivateRoom. Into those of an open one leads any reply that names a room: gotoGameScene.
    enum Kind { HallGame, OpenGame };
    Kind kind() const { return login.back == Login::ThroughHall ? HallGame : OpenGame; }

    /// On the desktop's login.
    struct Button {
        int place = 0; // from 1; without one there is none
        std::string picture;
        std::string caption;
        bool isTextKey = false; // of the game's texts, or the client's
    } button;

    // ---- Words

    struct Texts {
        /// The text of a key, "" when there is none. Without this the game speaks with the words of the whole client.
        const std::string& (*get)(const std::string& key) = nullptr;
        /// From now on in the language of the next text.
        void (*clear)() = nullptr;
        /// A quick phrase of the chat, by the number that messages carry: "" where there is none. Without this the game
        /// has Ludo's.
        const std::string& (*phrase)(const RowId& number) = nullptr;
    } texts;
    /// The game's own text, or that of the whole client.
    const std::string& text(const std::string& key) const;
    /// All games, and the client, speak LANGUAGE from the next text on.
    static void changeLanguage();

    // ---- Looks and sounds of the shared views

    struct Sounds {
        /// Plays an effect while the game's switch is on: a name ("click") or a file.
        void (*play)(const std::string& sound) = playLudoEffect;
        std::string click = "sound/ludo/click.mp3";
        const char* isOn = SoundSwitch::Ludo;
        /// When eggs are thrown.
        std::string eggs;
        /// Of a popup's cross, where it is not the click.
        std::optional<std::string> close;
        /// When a lesson goes on, where it is not the click.
        std::optional<std::string> lesson;
    } sounds;

    struct Alerts {
        std::string layout = "layout/ludo/Layer_Alert.csb";
        // The question whether to leave the client
        std::string leaving = "layout/ludo/Layer_Ludo_Alert_Exit.csb";
        std::string leave = "YES";
        std::string stay = "NO";
        /// The question whether to give up a match, and the stake with it: the texts that it is made of.
        std::vector<std::string> abandon = {"GAME_END_WARN_NORMAL", "LOSE_ENTRY_FEE"};
        std::vector<std::string> abandonTournament = {};
    } alerts;

    /// While the player waits, the scene lies in a dusk of the game's colour, and a toy plays on its stage.
    struct Waiting {
        std::string layout = "layout/ludo/Waiting.csb";
        std::string toy = "animate/ludo/Waiting.ExportJson";
        /// Around the words.
        Color edge{43, 22, 128};
    } waiting;

    /// While others are being found for a match: see PartnerSearch.
    struct Search {
        /// Without one, that of waiting.
        std::string layout;
        std::string text = "LOADING"; // by its key
        std::string giveUp = "BACK";
        /// Seconds until he may give up.
        int locked = 0;
        /// What moves in its hero.
        std::string puppet;
    } search;

    GiftStyle gifts;
    LobbyStyle lobby;
    SplashStyle splash;

    // ---- The chat. Players choose in the game's views whom they hear.

    struct Chat {
        /// The preference that mutes a player, his id behind it. Without one everybody is heard, also who is not here.
        std::string muted;
        /// The preference that lets others be heard at all.
        std::string isOn;
        /// What the pictures of its faces begin with.
        std::string faces = "com_chat_emotion";
        /// Who gossips on the edge of the panel.
        std::string gossips = "animate/ludo/Gossips.ExportJson";
        /// The sound of a face or a phrase that is sent. Without one, the click.
        std::optional<std::string> sent = {};
        /// The text where he writes.
        std::string hint = "START_TYPING";
        /// Two play against each other: the own side is blue and the other one red, whatever their seats.
        bool isDuel = false;
        /// A face lies beside the name of who has sent it, where there is little room for lines.
        bool isLow = false;
    } chat;

    /// The steps of the tutorial. Without an end there is none.
    struct Tutorial {
        int end = 0;
        /// From here on a step counts as the end.
        int lastSteps = 0;
        /// The client knows better than the server how far the player is.
        bool ownSteps = false;
    } tutorial;

    // ---- All games

    /// The game that runs: that of `Platform::gameId`. Before any has been chosen, Ludo.
    static const Game& current();
    /// What asks him whether he gives up a match.
    std::string questionToAbandon(bool isTournament) const;
    /// Nothing when no game has this id.
    static const Game* find(int id);
    static const std::map<int, Game>& all();
    /// Throws when its number is taken, or its place on the login: players would never see one of the two.
    static bool add(Game game);
    /// For tests, which change what they need of it.
    static void replace(Game game);

    template <class Model>
    static std::shared_ptr<BaseUser> makeRoom(long long playerId, long long aid, const std::string& sessionId)
    {
        return std::make_shared<Model>(playerId, aid, sessionId);
    }
    template <class Account> static std::unique_ptr<GameAccount> makeAccount() { return std::make_unique<Account>(); }
};

#define REGISTER_GAME(game) [[maybe_unused]] static const bool registered_##game = Game::add(game())
