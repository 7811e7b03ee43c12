#pragma once

#include "app/utils/event/EventObject.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BasePlayer.h"
#include "app/utils/models/ChatMessage.h"
#include "app/utils/models/EventQueue.h"
#include "app/utils/models/OpenQuestions.h"
#include "app/utils/network/Entries.h"
#include "app/utils/network/PacedLine.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// The room that the player is in: seats, turn, chat. `app->gameUser` is the room to which the player has gone last.
///
///     server ──message──▶ queue ──one at a time──▶ the model takes it in ──▶ the scene plays it and calls `done`
///
/// So the model is as far as what the player sees, and the next message waits until they have seen this one.
/// Without a scene nothing waits: the model follows a whole match alone. A game's model says in its constructor how it
/// takes in each message, and whether in its turn or at once:
///
///     inTurn<ludo::Turn>([this](const ludo::Turn& turn) { operatorId = turn.playerId; });
///     atOnce<ludo::Gift>();
class BaseUser : public Trackable, public EventObject, public std::enable_shared_from_this<BaseUser> {
public:
    BaseUser(long long playerId, long long aid, std::string sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>());

    /// The player, their account in the host app, and their session.
    const long long playerId;
    const long long aid;
    const std::string sessionId;

    // ---- What the game server says

    /// The command of the message that tells the room's state, in all games.
    static constexpr int kRoom = 2;

    /// Calls back with the messages of a kind, once the model has taken them in. The match goes on when the callback
    /// calls `done`, or at once if the callback takes no `done`:
    ///
    ///     room->listen<ludo::Turn>(*this, [this](const ludo::Turn& turn, EventQueue::Done done) { ... });
    ///     room->listen<ludo::Gift>(*this, [this](const ludo::Gift& gift) { ... });
    ///
    /// Only one listener to a message may ask for `done`.
    template <class Message, class Callback> EventSource::Listener listen(Node& node, Callback callback)
    {
        constexpr bool takesTime = std::is_invocable_v<Callback, const Message&, EventQueue::Done>;
        if (takesTime)
            queue.expectTime(Message::command);
        return addEventListener(GameEvent::register_request_(Message::command), node, [=](const Event& event) {
            if constexpr (takesTime)
                callback(event.get<Message>("data"), event.get<EventQueue::Done>("done"));
            else
                callback(event.get<Message>("data"));
        });
    }
    EventQueue queue;

    /// Set the callbacks that get the data of a command's messages. As soon as a message arrives, the model's callback
    /// is called, then the view's. A new callback replaces the old one; an empty one changes nothing.
    using Callback = std::function<void(const json& data)>;
    void registerDataCallback(int command, Callback callback);
    void registerViewCallback(int command, Callback callback);
    std::map<int, Callback> dataCallbackList;
    std::map<int, Callback> viewCallbackList;
    virtual void dataDispatch(int command, const json& data);

    // ---- What the player asks the game server

    /// The connection to the game server. Never null.
    const std::shared_ptr<RoomLine> line;
    // clang-format off
    /// Sends a question to the game server. Each kind has a record, like the messages, which says what is special about
    /// it:
    ///
    ///     static constexpr auto afterLoss = RoomLine::Keep;   // waits while the connection is lost: a paid gift
    ///     static constexpr auto haste = RoomLine::AtOnce;     // cannot wait for other messages
    ///     static constexpr int answers[] = {Roll::command};   // the player waits for one of these messages
    ///
    ///     room->ask(ludo::AskRoll{});
    // clang-format on
    template <class Question> void ask(const Question& question)
    {
        constexpr RoomLine::AfterLoss afterLoss = afterLossOf<Question>(0);
        questions_.add(Question::command, answersOf<Question>(0), afterLoss == RoomLine::Keep);
        line->send(Question::command, Entries::write(question), afterLoss, hasteOf<Question>(0));
    }
    template <class Question> static TcpFrame frameOf(const Question& question)
    {
        return {Question::command, Entries::write(question)};
    }
    /// Whether one of these questions is open: the model has taken in no answer, and the match has not gone on without
    /// one. After some seconds without an answer, the room logs in again, and the server sends the room's state. No
    /// question is sent twice, since the server may have acted on it.
    template <class... Questions> bool awaits() const { return (questions_.has(Questions::command) || ...); }
    bool awaitsAnswer() const { return !questions_.empty(); }

    // ---- The seat that the server keeps for the player: see Seats

    /// How far the match is, by the server's messages since the last login.
    enum class Progress {
        Unknown,
        Waiting, // no match runs, or the player only looks on: leaving costs nothing
        Running, // leaving costs the stake
        Gone,    // the player is done with this room, or has no seat here any more
    };
    Progress getProgress() const;
    /// Whether a match runs with the player, so that leaving it gives up the stake.
    virtual bool isPlaying() const { return room_state > 0; }
    /// Called after each message of the server. If the message says how far the match is, called again once the room
    /// has taken that in.
    std::function<void(int command)> onHeard;
    /// Logs in to the room. `isBack`: the player was let in before. False when there is no room to log in to.
    bool logIn(bool isBack);
    int logins() const { return logins_; }
    /// What tells this room from others: the command of its login, and the number that the login names: a room's, a
    /// team's or a tournament's.
    struct Key {
        int login = TcpFrame::Login;
        long long number = 0;

        bool operator==(const Key& other) const { return login == other.login && number == other.number; }
    };
    virtual Key getKey() const { return {TcpFrame::Login, room_id}; }
    virtual void setKey(const Key& key) { room_id = key.number; }
    /// The message by which the player leaves or gives up. Nothing while the server would ignore it.
    virtual std::optional<TcpFrame> getFarewell() const { return std::nullopt; }
    /// How soon the farewell, and a login with `isBack`, go out.
    virtual RoomLine::Haste seatHaste() const { return RoomLine::AtOnce; }

    // ---- Out of step with the server

    /// Gets back in step with the server, when the player may see something else than the server has: connects anew and
    /// logs in, and the server sends the room's state.
    virtual void resync(const std::string& why = "");
    /// Drops the message that is being played and those that wait, which are old. Raises OUT_OF_STEP, on which the
    /// views stop. The match goes on once the server has sent the room's state.
    void stopPlaying();
    static constexpr const char* OUT_OF_STEP = "out_of_step";
    /// Whether the player is done with this room: there is nothing to come back to.
    virtual bool isOver() const { return false; }
    /// Raised as soon as the result of a match arrives, while the scene may still play the last moves.
    static constexpr const char* MATCH_OVER = "match_over";

    // ---- The room

    long long room_id = 0;
    /// The number by which invitations name the room to the host app.
    long long entry_id = 0;
    int hid = 0;
    /// What the player stakes here, in gold.
    long long room_ante = 0;
    long long getAnte() const { return room_ante; }
    /// The play mode, such as Classic or Quick in Ludo.
    int room_wanfa = 0;
    /// Whether this is a tournament's table.
    bool isMatch = false;
    /// Whether the player has to catch up with the match. Meanwhile, views skip what the player has missed.
    bool isReconnection = false;

    int gameId = 0;
    /// How far the match is, as the game counts it; 0 while everybody waits.
    int room_state = 0;
    int getRoomState() const { return room_state; }
    /// Whose turn it is, or 0.
    long long operatorId = 0;
    /// The stake, as long as the server has yet to take it at the beginning of the match; then 0.
    virtual long long stakeToPay() const { return room_state == 0 ? room_ante : 0; }
    /// The gold that the player cannot give away here, since the match needs it.
    virtual long long keptGold() const { return stakeToPay(); }
    /// Takes over what the web server's reply says of the room.
    virtual void setRoomInfo(const json& room);
    virtual void setRoomType(int type) {}
    virtual void setReconnection(bool reconnection) { isReconnection = reconnection; }

    // ---- The people in the room. The keys are player ids.

    std::map<long long, std::unique_ptr<BasePlayer>> roomPlayers;
    std::map<long long, std::unique_ptr<BasePlayer>> viewerInfo;

    /// The player with this id, if seated; else null.
    virtual BasePlayer* getPlayerInfo(long long id) const;
    /// The player with this id, seated or looking on, or null.
    virtual BasePlayer* getRoomPlayerInfo(long long id) const;
    /// The player's own record, seated or looking on, or null.
    BasePlayer* getMyInfo() const { return getRoomPlayerInfo(playerId); }
    /// Returns the id of the person in this room who has this account in the host app; 0 if nobody has it.
    long long getPlayerIdFrByAid(long long account) const;
    /// The host app's accounts of everybody else in the room, as a JSON list: those to whom a chat message goes.
    std::string getMembers() const;

    // ---- The chat

    std::vector<ChatMessage> chatList;
    /// What the player has written in the chat's panel and not sent.
    std::string unsentLine;
    /// The message from the host app that was taken in last, shown or not.
    ChatMessage curChatMessage;
    /// Takes in a message and raises EVENT_SET_RECIVE_MESSAGE, unless the message is not to be shown: see `Game::Chat`.
    void setReciveMessage(const json& hostMessage);
    /// Takes in a message of the host app's history, which is older than all in `chatList`.
    void insertMessageHandle(const json& hostMessage);

    /// Called when the player has left: drops people, chat, open questions, waiting messages and the views' callbacks.
    /// The next match has a room of its own.
    void roomClear();

protected:
    // ---- The seat: for a game's model to use, or to define

    /// Whether the player has no seat here any more.
    bool isOut() const { return isOut_; }

    /// The data of the login. Null when there is no room to log in to.
    virtual json getLogin(bool isBack) const { return loginToRoom(isBack); }
    /// Returns the data of a usual login: session, room, player and their account in the host app, then `more`. Unless
    /// `isBack`, a last entry says whether the player has come for a battle.
    json loginToRoom(bool isBack, const json& more = json::array()) const;
    /// What a message says of the seat.
    enum class SeatNews {
        None,
        Told, // how far the match is
        Out,  // the player has no seat here any more
    };
    virtual SeatNews readSeatNews(int command, const json& data) const;
    /// Whether a message says that it is the player who has left or was removed.
    template <class Departure> bool isOwn(int command, const json& data) const
    {
        return command == Departure::command && Entries::read<Departure>(data).playerId == playerId;
    }
    // ---- How a game's model takes in messages. `Message` is a record with a `command` and entries.

    /// Takes a message in once all earlier ones have been played.
    template <class Message> void inTurn(std::function<void(const Message& message)> takeIn = nullptr)
    {
        receive<Message>([=](const Message& message) { play(message, takeIn); });
    }
    /// Takes a message in as soon as it arrives.
    template <class Message> void atOnce(std::function<void(const Message& message)> takeIn = nullptr)
    {
        receive<Message>([=](const Message& message) {
            if (takeIn)
                takeIn(message);
            tell(message);
        });
    }
    /// Sets the callback for a kind of message for which neither inTurn() nor atOnce() will do. The callback can pass
    /// the message on to the views: with play() or playNews() in its turn, or with tell() at once.
    template <class Message> void receive(std::function<void(const Message& message)> callback)
    {
        registerDataCallback(Message::command, [=](const json& data) {
            const auto message = Entries::read<Message>(data);
            if (isForPlayer(message, 0))
                hearAnswer(Message::command);
            callback(message);
        });
    }
    template <class Message>
    void play(const Message& message, std::function<void(const Message& message)> takeIn = nullptr)
    {
        playNews<Message>(message, [=](const Message& message) {
            if (takeIn)
                takeIn(message);
            return true;
        });
    }
    /// Like play(), but the scene plays the message only if `takeIn` returns true.
    template <class Message> void playNews(const Message& message, std::function<bool(const Message& message)> takeIn)
    {
        const auto step = [=](const EventQueue::Done& done) {
            if (takeIn(message))
                tell(message, done);
        };
        queue.push(step, Message::command);
    }
    template <class Message>
    void tell(
        const Message& message, const EventQueue::Done& done = [] {})
    {
        dispatchEvent(GameEvent::register_request_(Message::command), {{"data", message}, {"done", done}});
    }
    /// Ends the match: raises MATCH_OVER, and has the scene play the result in its turn. First closes the line, which
    /// might connect again and lead the player away from the result.
    template <class Result> void endMatch(const Result& result)
    {
        line->close();
        dispatchEvent(MATCH_OVER);
        play(result);
    }
    /// Closes the open questions, which need no answer any more. Questions whose `afterLoss` is `Keep` stay open: they
    /// belong to no turn.
    void forgetQuestions() { questions_.forgetTurn(); }

private:
    template <class Question> static constexpr auto afterLossOf(int) -> decltype(Question::afterLoss)
    {
        return Question::afterLoss;
    }
    template <class> static constexpr RoomLine::AfterLoss afterLossOf(long) { return RoomLine::Drop; }
    template <class Question> static constexpr auto hasteOf(int) -> decltype(Question::haste)
    {
        return Question::haste;
    }
    template <class> static constexpr RoomLine::Haste hasteOf(long) { return RoomLine::Soon; }
    template <class Question> static auto answersOf(int) -> decltype(Question::answers[0], std::vector<int>())
    {
        return {std::begin(Question::answers), std::end(Question::answers)};
    }
    template <class> static std::vector<int> answersOf(long) { return {}; }
    /// Whether a message can answer a question of the player. Its function `isAnswerTo` decides that, if it has one.
    /// Otherwise, a message about somebody else cannot.
    template <class Message>
    auto isForPlayer(const Message& message, int) const -> decltype(message.isAnswerTo(playerId))
    {
        return message.isAnswerTo(playerId);
    }
    template <class Message>
    auto isForPlayer(const Message& message, long) const -> decltype(message.playerId == playerId)
    {
        return message.playerId == playerId;
    }
    template <class Message> bool isForPlayer(const Message&, ...) const { return true; }

    void hearAnswer(int command);
    void runCallbacks(int command, const json& data);
    std::string getSession() const;
    ChatMessage readMessage(const json& hostMessage, bool encoded) const;
    bool acceptsMessage(const ChatMessage& message) const;

    OpenQuestions questions_;
    int logins_ = 0;
    bool isTold_ = false; // the model has taken in how far the match is, since the last login
    bool isOut_ = false;
};

/// A room in which everybody is of the type `Player`.
template <class Player, class Room = BaseUser> class RoomOf : public Room {
public:
    using Room::Room;
    Player* getPlayerInfo(long long id) const override { return static_cast<Player*>(Room::getPlayerInfo(id)); }
    Player* getRoomPlayerInfo(long long id) const override { return static_cast<Player*>(Room::getRoomPlayerInfo(id)); }
    Player* getMyInfo() const { return getRoomPlayerInfo(this->playerId); }
};
