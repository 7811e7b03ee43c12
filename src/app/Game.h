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

/// All that the shared code knows of a game, and how it differs from the others. Where a game names no picture or sound
/// of its own, it mostly has Ludo's.
///
/// Each game registers such a record in a source file of its own folder:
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
    /// The name of the game's folders.
    std::string name;
    /// Picture sheets that replace shared ones. Key: the shared sheet; value: the game's own.
    std::map<std::string, std::string> sheets;

    // ---- Hall and match. If one of them is missing, the player reads that the game has not been built yet. A game
    // that `findsRoom` needs no hall.

    std::string hall;
    /// The layouts of hall and match. Their pictures are read ahead, while the player is on the way there.
    std::string hallLayout;
    std::string (*matchLayout)() = nullptr;
    void readHallAhead() const;
    void readMatchAhead() const;
    /// Makes the model of a room, mostly `Game::makeRoom<GameUser>`.
    std::function<std::shared_ptr<BaseUser>(long long playerId, long long aid, const std::string& sessionId)> room;
    /// Leads into a match, for which the caller has made the room model: mostly logs in to the game server, and opens
    /// the match scene once the server lets the player in.
    std::function<void(const GameEntryArgs& args)> match;
    /// Whether this client contains the game.
    bool isHere() const { return !hall.empty() || login.findsRoom; }
    /// Makes what the game keeps of the player's account, mostly `Game::makeAccount<Account>`.
    std::function<std::unique_ptr<GameAccount>()> account;

    struct Line {
        float heartbeat = 15; // seconds between heartbeats
        /// Whether a notice covers the scene while the line is lost.
        bool notice = true;
        /// Whether a match logs in again as soon as the host app says that the network is back. If not, it first checks
        /// whether the line is lost at all.
        bool heedsHost = false;
    } line;

    // ---- How a login leads to the game

    struct Login {
        /// How a login leads back into a match under way: directly, or through the game's hall, where the player stays
        /// if they are not let in.
        enum Way { ThroughHall, Straight, ThroughHallOnPhones };
        Way back = ThroughHall;
        /// Whether the game has no hall: the login finds a room, or the player cannot come in.
        bool findsRoom = false;
        /// The `etype` and the `hid` with which the hall opens when the player is called to a private room.
        std::string privateRoom;
        int privateHall = 0;
        /// The key of the text for a player with too little gold to be let in. Empty: the server's message shows.
        std::string tooPoor;
    } login;

    /// How the player gets into the game's rooms. HallGame: by HttpRpcCode::rpcJoinRoom() and rpcJoinPrivateRoom().
    /// OpenGame: by HttpRpcCode::rpcJoinOpenRoom(), or when a reply of the web server names a room.
    enum Kind { HallGame, OpenGame };
    Kind kind() const { return login.back == Login::ThroughHall ? HallGame : OpenGame; }

    /// The game's button on the desktop's login.
    struct Button {
        int place = 0; // position on the login, from 1; 0 for no button
        std::string picture;
        std::string caption;
        bool isTextKey = false;
    } button;
    /// Returns the game's name in the player's language.
    const std::string& title() const;

    // ---- Texts

    struct Texts {
        /// Returns the text of a key, or "". The function is null if the game has only the texts of the whole client.
        const std::string& (*get)(const std::string& key) = nullptr;
        /// Drops the texts, so that the next one is read in the present language.
        void (*clear)() = nullptr;
        /// Returns a quick phrase of the chat by the number that messages carry, or "". The function is null if the
        /// game has Ludo's phrases.
        const std::string& (*phrase)(const RowId& number) = nullptr;
    } texts;
    /// Returns the game's own text of a key, or else that of the whole client.
    const std::string& text(const std::string& key) const;
    /// Makes all games, and the client, speak LANGUAGE from the next text on.
    static void changeLanguage();

    // ---- Looks and sounds of the shared views

    struct Sounds {
        /// Plays an effect, unless the game's sounds are switched off. `sound` is a name ("click") or a file.
        void (*play)(const std::string& sound) = playLudoEffect;
        std::string click = "sound/ludo/click.mp3";
        const char* isOn = SoundSwitch::Ludo;
        /// The sound of thrown eggs: the name of a file in sound/guess, or "" for none.
        std::string eggs;
        /// The sound of the cross that closes a popup, if it is not the click.
        std::optional<std::string> close;
        /// The sound of a tap that leads on in the tutorial, if it is not the click.
        std::optional<std::string> lesson;
    } sounds;

    struct Alerts {
        std::string layout = "layout/ludo/Layer_Alert.csb";
        // The question whether to leave the client: its layout, and the keys of the texts on its two buttons
        std::string leaving = "layout/ludo/Layer_Ludo_Alert_Exit.csb";
        std::string leave = "YES";
        std::string stay = "NO";
        /// The keys of the texts that ask whether to give up a match.
        std::vector<std::string> abandon = {"GAME_END_WARN_NORMAL", "LOSE_ENTRY_FEE"};
        std::vector<std::string> abandonTournament = {};
        /// Whether players need the top edge of the screen in their turn: then no invitation may lie there.
        bool isTopForTurn = false;
    } alerts;

    /// The waiting view, which dims the scene, and shows an animated toy and some words.
    struct Waiting {
        std::string layout = "layout/ludo/Waiting.csb";
        std::string toy = "animate/ludo/Waiting.ExportJson";
        /// The colour of the words' outline. A darker shade of it dims the scene.
        Color edge{43, 22, 128};
    } waiting;

    /// The view that shows while others are being found for a match: see PartnerSearch.
    struct Search {
        /// The view's layout. If it is empty, the view has the layout of `waiting`.
        std::string layout;
        std::string text = "LOADING"; // like `giveUp`, the key of a text
        std::string giveUp = "BACK";
        /// Seconds until the player may give up.
        int locked = 0;
        /// The puppet in the layout's node `hero`.
        std::string puppet;
    } search;

    GiftStyle gifts;
    LobbyStyle lobby;
    SplashStyle splash;

    // ---- The chat

    struct Chat {
        /// The name of the preference that mutes somebody, without the player id at its end. Empty if nobody can be
        /// muted; then messages from outside the room show, too.
        std::string muted;
        /// The name of the preference that says whether messages of others show. Empty if they always do.
        std::string isOn;
        /// The beginning of the names of the pictures with faces.
        std::string faces = "com_chat_emotion";
        /// The puppet of the figures that gossip on the panel's edge.
        std::string gossips = "animate/ludo/Gossips.ExportJson";
        /// The sound when the player sends a face or a phrase, if it is not the click.
        std::optional<std::string> sent = {};
        /// The key of the hint in the empty field.
        std::string hint = "START_TYPING";
        /// Whether two play against each other: the player is blue and the opponent red, whatever their seats.
        bool isDuel = false;
        /// Whether the messages have little height: a face then lies beside its sender's name.
        bool isLow = false;
    } chat;

    /// The steps of the tutorial. A game without an `end` has no tutorial.
    struct Tutorial {
        int end = 0;
        /// Each step from this one to `end` counts as the tutorial's end.
        int lastSteps = 0;
        /// Whether the client counts the steps itself, and takes only the tutorial's end from the server.
        bool ownSteps = false;
    } tutorial;

    // ---- All games

    /// The game that runs: that of `Platform::gameId`, or Ludo if no game has this id.
    static const Game& current();
    /// What `part` finds in the record of the running game or, if that is null, in Ludo's.
    template <class Part> static auto ownOrLudos(Part part)
    {
        const auto own = part(current());
        return own ? own : part(*find(GAME_LUDO_ID));
    }
    std::string questionToAbandon(bool isTournament) const;
    static const Game* find(int id);
    static const std::map<int, Game>& all();
    /// Registers a game. Throws if another one has its id or its place on the login.
    static bool add(Game game);
    /// Replaces the game that has the same id. For tests that change a game.
    static void replace(Game game);

    template <class Model>
    static std::shared_ptr<BaseUser> makeRoom(long long playerId, long long aid, const std::string& sessionId)
    {
        return std::make_shared<Model>(playerId, aid, sessionId);
    }
    template <class Account> static std::unique_ptr<GameAccount> makeAccount() { return std::make_unique<Account>(); }
};

#define REGISTER_GAME(game) [[maybe_unused]] static const bool registered_##game = Game::add(game())
