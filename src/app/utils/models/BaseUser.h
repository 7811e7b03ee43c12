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

/// The room that the player is in: seats, turn, chat. Each game derives its own, and the newest one is `app->gameUser`.
///
///     server ──message──▶ queue ──one at a time──▶ the model takes it in ──▶ the scene plays it and calls `done`
///
/// So the model is always as far as what the players see, and the next message waits until they have seen this one.
/// Without a scene nothing waits: the model follows a whole match alone. A game's model says in its constructor how it
/// takes in each message, and whether in its turn or at once:
///
///     inTurn<ludo::Turn>([this](const ludo::Turn& turn) { operatorId = turn.playerId; });
///     atOnce<ludo::Gift>();
class BaseUser : public Trackable, public EventObject, public std::enable_shared_from_this<BaseUser> {
public:
    /// Games whose line is no PacedLine bring their own.
    BaseUser(long long playerId, long long aid, std::string sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>());

    /// Who plays here.
    const long long playerId;
    const long long aid;
    const std::string sessionId;

    // ---- What the game server says

    /// In all games, how the room stands.
    static constexpr int kRoom = 2;

    /// A view hears a message once the model has taken it in. The match goes on when the callback calls `done`, or at
    /// once if it does not ask for that:
    ///
    ///     room->listen<ludo::Turn>(*this, [this](const ludo::Turn& turn, EventQueue::Done done) { ... });
    ///     room->listen<ludo::Gift>(*this, [this](const ludo::Gift& gift) { ... });
    ///
    /// Only one view may play a message; any number may hear of it.
    template <class Message, class Callback> EventSource::Listener listen(Node& node, Callback callback)
    {
        return addEventListener(GameEvent::register_request_(Message::command), node, [=](const Event& event) {
            if constexpr (std::is_invocable_v<Callback, const Message&, EventQueue::Done>)
                callback(event.get<Message>("data"), event.get<EventQueue::Done>("done"));
            else
                callback(event.get<Message>("data"));
        });
    }
    /// What has come and waits until it can be played.
    EventQueue queue;

    /// For messages without a record. They come at once, to the model's handler first. Each takes the place of the one
    /// before, and leaves it there when it is empty.
    using Callback = std::function<void(const json& data)>;
    void registerDataCallback(int command, Callback callback);
    void registerViewCallback(int command, Callback callback);
    std::map<int, Callback> dataCallbackList;
    std::map<int, Callback> viewCallbackList;
    /// Takes in a message, or a batch of them.
    virtual void dataDispatch(int command, const json& data);

    // ---- What the player asks of it

    /// Never empty. It ends with the room.
    const std::shared_ptr<RoomLine> line;
    // clang-format off
    /// Each thing that can be asked for has a record, like the messages, which says what is special about it:
    ///
    ///     static constexpr auto afterLoss = RoomLine::Keep;   // it is still meant after a lost connection: a paid gift
    ///     static constexpr auto haste = RoomLine::AtOnce;     // it cannot wait for others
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
    /// A question as a message, for later.
    template <class Question> static TcpFrame frameOf(const Question& question)
    {
        return {Question::command, Entries::write(question)};
    }
    /// One of these questions is open: the model has not taken in its answer yet, and the match has not gone on
    /// without. When none comes for some seconds, the player logs in again and sees how things stand. Nothing is asked
    /// twice: the server may have heard it.
    template <class... Questions> bool awaits() const { return (questions_.has(Questions::command) || ...); }
    /// Any question is.
    bool awaitsAnswer() const { return !questions_.empty(); }

    // ---- The seat that the server keeps for him: see Seats

    /// How far the match is, as the server has told since the last login.
    enum class Progress {
        Unknown,
        Waiting, // or he only looks on: leaving costs nothing
        Running, // leaving costs his stake
        Gone,    // he is out, or there is no such room any more
    };
    Progress getProgress() const;
    /// The server has said something, or the room has taken in how it stands.
    std::function<void(int command)> onHeard;
    /// The first thing on each new connection. `isBack`: he has been let in before. False when there is nothing to log
    /// in to.
    bool logIn(bool isBack);
    /// How often he has.
    int logins() const { return logins_; }
    /// What tells this room from others: the command by which he logs in to it, and the number that goes with it.
    struct Key {
        int login = TcpFrame::Login;
        long long number = 0;

        bool operator==(const Key& other) const { return login == other.login && number == other.number; }
    };
    virtual Key getKey() const { return {TcpFrame::Login, room_id}; }
    virtual void setKey(const Key& key) { room_id = key.number; }
    /// What he says to leave. Nothing when the server would not hear it now.
    virtual std::optional<TcpFrame> getFarewell() const { return std::nullopt; }
    /// Of both, on a new connection. Some lines send them together with what else there is to say.
    virtual RoomLine::Haste seatHaste() const { return RoomLine::AtOnce; }

    // ---- Out of step

    /// What the players see is not what the server knows. Connects anew and logs in once more; the server then tells
    /// how things stand. A match without a server has nothing to get back in step with. `why` is for the log.
    virtual void resync(const std::string& why = "");
    /// Drops what is being played and what waits: it is old. Raises OUT_OF_STEP, on which the views stop, and nobody
    /// may act until the server has told how things stand.
    void stopPlaying();
    static constexpr const char* OUT_OF_STEP = "out_of_step";
    /// The result is in, and there is nothing to get back to.
    virtual bool isOver() const { return false; }

    // ---- The room

    long long room_id = 0;
    /// The room of the host's chat that belongs to it.
    long long entry_id = 0;
    int hid = 0;
    long long room_ante = 0;
    /// The play mode.
    int room_wanfa = 0;
    /// A table of a tournament.
    bool isMatch = false;
    /// The player comes back to a match that is under way: until he takes part again, views skip what he has missed.
    bool isReconnection = false;

    /// By its number.
    int gameId = 0;
    /// 0 before the match begins.
    virtual int getRoomState() const { return 0; }
    /// What the player stakes here, in gold.
    virtual long long getAnte() const { return room_ante; }
    /// Takes over what a reply says of the room.
    virtual void setRoomInfo(const json& room);
    /// For the games that tell their rooms apart.
    virtual void setRoomType(int type) {}
    virtual void setReconnection(bool reconnection) { isReconnection = reconnection; }

    // ---- Who is here, by player id

    std::map<long long, std::unique_ptr<BasePlayer>> roomPlayers;
    std::map<long long, std::unique_ptr<BasePlayer>> viewerInfo;

    /// Who is seated, or nothing.
    virtual BasePlayer* getPlayerInfo(long long id) const;
    /// The same, onlookers too.
    virtual BasePlayer* getRoomPlayerInfo(long long id) const;
    BasePlayer* getMyInfo() const { return getRoomPlayerInfo(playerId); }
    /// The player with this account at the host, or 0.
    long long getPlayerIdFrByAid(long long account) const;
    /// The host accounts of everybody else, as a JSON list: whom a chat message goes to.
    std::string getMembers() const;

    // ---- The chat, which the host delivers

    /// The oldest first.
    std::vector<ChatMessage> chatList;
    /// The one read last, shown or not.
    ChatMessage curChatMessage;
    /// Takes in a message and raises EVENT_SET_RECIVE_MESSAGE, unless the player has muted the sender.
    void setReciveMessage(const json& hostMessage);
    /// Takes in a message of the host's history, which is older than all that are here.
    void insertMessageHandle(const json& hostMessage);

    /// Forgets what belongs to the room.
    virtual void roomClear();

protected:
    // ---- The seat, as each game knows it

    /// The server has told so since the last login.
    bool isOut() const { return isOut_; }

    /// What the login says. Null when there is nothing to log in to.
    virtual json getLogin(bool isBack) const { return loginToRoom(isBack); }
    /// The session, the room, the player and his account; then what a game adds; and last, the first time, whether he
    /// has been invited to a battle.
    json loginToRoom(bool isBack, const json& more = json::array()) const;
    /// The match runs with him, and whoever leaves it gives up his stake.
    virtual bool isPlaying() const { return getRoomState() > 0; }
    /// What a message says of the seat.
    enum class SeatNews {
        None,
        Told, // how far the match is, once it has been taken in
        Out,
    };
    virtual SeatNews readSeatNews(int command, const json& data) const;
    /// It says that he is out himself.
    template <class Departure> bool isOwn(int command, const json& data) const
    {
        return command == Departure::command && Entries::read<Departure>(data).playerId == playerId;
    }
    // ---- How a game's model takes in the messages of which it has a record, with their `command` and their entries

    /// When everything before has been played.
    template <class Message> void inTurn(std::function<void(const Message& message)> takeIn = nullptr)
    {
        receive<Message>([=](const Message& message) { play(message, takeIn); });
    }
    /// When it comes, whatever is being played.
    template <class Message> void atOnce(std::function<void(const Message& message)> takeIn = nullptr)
    {
        receive<Message>([=](const Message& message) {
            if (takeIn)
                takeIn(message);
            tell(message);
        });
    }
    /// For the few of which only the message itself says when. The callback ends with play(), with tell(), or with
    /// neither when nobody is to hear of it.
    template <class Message> void receive(std::function<void(const Message& message)> callback)
    {
        registerDataCallback(Message::command, [=](const json& data) {
            const auto message = Entries::read<Message>(data);
            if (isForHim(message, 0))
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
    /// The scene plays it only if `takeIn` finds something in it that it should show.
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
    /// The match has gone on without an answer. What is still meant after a lost connection stays open.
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
    /// What is told of somebody else does not answer the player. Some messages know it better.
    template <class Message> auto isForHim(const Message& message, int) const -> decltype(message.isAnswerTo(playerId))
    {
        return message.isAnswerTo(playerId);
    }
    template <class Message> auto isForHim(const Message& message, long) const -> decltype(message.playerId == playerId)
    {
        return message.playerId == playerId;
    }
    template <class Message> bool isForHim(const Message&, ...) const { return true; }

    void hearAnswer(int command);
    void runCallbacks(int command, const json& data);
    std::string getSession() const;
    ChatMessage readMessage(const json& hostMessage, bool encoded) const;
    bool acceptsMessage(const ChatMessage& message) const;

    OpenQuestions questions_;
    int logins_ = 0;
    bool isTold_ = false; // since the last login
    bool isOut_ = false;
};

/// A room that takes in nobody but the players of its game.
template <class Player, class Room = BaseUser> class RoomOf : public Room {
public:
    using Room::Room;
    Player* getPlayerInfo(long long id) const override { return static_cast<Player*>(Room::getPlayerInfo(id)); }
};
