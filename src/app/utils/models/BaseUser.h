#pragma once

#include "app/utils/event/EventObject.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BasePlayer.h"
#include "app/utils/models/ChatMessage.h"
#include "app/utils/network/Entries.h"
#include "app/utils/network/PacedLine.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

/// The room that the player is in: seats, turn, chat. Each game derives its own, and the newest one is `app->gameUser`.
///
/// It alone hears what the game server says. For each command the model's own handler runs first, then that of the
/// scene:
///
///     registerDataCallback(11, [this](const json& data) {
///         takeApart(data, operatorId_, mayRoll_);
///         dispatchEvent(GameEvent::register_request_(11));
///     });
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

    using Callback = std::function<void(const json& data)>;
    /// Take the place of the handler before, and leave it there when the new one is empty.
    void registerDataCallback(int command, Callback callback);
    void registerViewCallback(int command, Callback callback);
    std::map<int, Callback> dataCallbackList;
    std::map<int, Callback> viewCallbackList;
    /// Takes in a message, or a batch of them. Games on one device speak for the server here.
    void dataDispatch(int command, const json& data);

    /// Messages of which a game has a record, with their `command` and their entries (see Entries): a view hears them
    /// once the model has taken them in.
    ///
    ///     room->listen<ludo::Turn>(*this, [this](const ludo::Turn& turn) { ... });
    template <class Message>
    EventSource::Listener listen(Node& node, std::function<void(const Message& message)> callback)
    {
        return addEventListener(GameEvent::register_request_(Message::command), node,
                                [=](const Event& event) { callback(event.get<Message>("data")); });
    }

    /// When the last message came, by the time of the stage.
    double tickTime;

    // ---- What the player asks of it

    /// Never empty. It ends with the room.
    const std::shared_ptr<RoomLine> line;
    /// Each thing that can be asked for has a record, like the messages. One that is still meant after a lost
    /// connection says so with `static constexpr auto afterLoss = RoomLine::Keep`.
    ///
    ///     room->ask(ludo::AskRoll{});
    template <class Question> void ask(const Question& question)
    {
        line->send(Question::command, Entries::write(question), afterLossOf<Question>(0));
    }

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
    /// Reads a message of the host's history, and no more.
    void insertMessageHandle(const json& hostMessage);

    /// Forgets what belongs to the room.
    virtual void roomClear() { chatList.clear(); }

protected:
    /// For the constructor of a game's model: how it takes in a message before the views hear of it.
    template <class Message> void receive(std::function<void(const Message& message)> takeIn = nullptr)
    {
        registerDataCallback(Message::command, [=](const json& data) {
            const Message message = Entries::read<Message>(data);
            if (takeIn)
                takeIn(message);
            tell(message);
        });
    }
    template <class Message> void tell(const Message& message)
    {
        dispatchEvent(GameEvent::register_request_(Message::command), {{"data", message}});
    }

private:
    template <class Question> static constexpr auto afterLossOf(int) -> decltype(Question::afterLoss)
    {
        return Question::afterLoss;
    }
    template <class> static constexpr RoomLine::AfterLoss afterLossOf(long) { return RoomLine::Drop; }

    void runCallbacks(int command, const json& data);
    ChatMessage readMessage(const json& hostMessage, bool encoded) const;
    bool acceptsMessage(const ChatMessage& message) const;
};
