#include "app/utils/models/BaseUser.h"

#include "app/Call.h"
#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/TrafficLog.h"
#include "config/Config.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/io/Preferences.h"
#include "engine/io/Url.h"

#include <algorithm>
#include <utility>

namespace {

/// Seconds of the longest voice message.
constexpr long long kLongestVoice = 60;

} // namespace

BaseUser::BaseUser(long long playerId, long long aid, std::string sessionId, std::shared_ptr<RoomLine> line)
    : playerId(playerId), aid(aid), sessionId(std::move(sessionId)), line(std::move(line))
{
    this->line->onMessage(whileAlive(this, [this](int command, const json& data) { dataDispatch(command, data); }));
    this->line->onTakingPart(whileAlive(this, [this] {
        if (isReconnection)
            setReconnection(false);
    }));
    // Gets back in step with the server. A lost line needs no resync(): it logs in once it is connected again.
    const auto catchUp = [this](const std::string& why) {
        if (this->line->isConnected())
            resync(why);
    };
    queue.onBacklog = [catchUp] { catchUp("too much waits to be played"); };
    questions_.onSilence = [catchUp](int command) { catchUp("no answer to " + std::to_string(command)); };
}

// ---- What the game server says

void BaseUser::registerDataCallback(int command, Callback callback)
{
    if (callback)
        dataCallbackList[command] = std::move(callback);
}

void BaseUser::registerViewCallback(int command, Callback callback)
{
    if (callback)
        viewCallbackList[command] = std::move(callback);
}

void BaseUser::dataDispatch(int command, const json& data)
{
    const std::shared_ptr<BaseUser> self = weak_from_this().lock(); // keeps the room alive when a callback leaves it
    if (config.SHOW_FPS)
        logLine("[receve : \t%d\t]->\t%s", command, TrafficLog::textOf({command, data}).c_str());
    if (command != TcpFrame::Batch)
        return runCallbacks(command, data);
    for (const TcpFrame& message : TcpFrame::unpackBatch(data))
        runCallbacks(message.command, message.data);
}

void BaseUser::runCallbacks(int command, const json& data)
{
    const SeatNews news = readSeatNews(command, data);
    isOut_ |= news == SeatNews::Out;
    // The model's callback comes first, since views read the model.
    for (const auto* callbacks : {&dataCallbackList, &viewCallbackList})
        if (auto found = callbacks->find(command); found != callbacks->end())
            notify(found->second, data);
    // If the message says how far the match is, getProgress() knows that only once the model has taken it in.
    if (news == SeatNews::Told)
        queue.push([this, command](const EventQueue::Done&) {
            isTold_ = true;
            notify(onHeard, command);
        });
    notify(onHeard, command);
}

void BaseUser::hearAnswer(int command)
{
    if (const int question = questions_.hear(command))
        queue.push([=](const EventQueue::Done&) { questions_.close(question); });
}

// ---- The seat

BaseUser::Progress BaseUser::getProgress() const
{
    if (isOut_ || isOver())
        return Progress::Gone;
    if (!isTold_)
        return Progress::Unknown;
    return isPlaying() ? Progress::Running : Progress::Waiting;
}

bool BaseUser::logIn(bool isBack)
{
    ++logins_;
    isTold_ = false;
    json data = getLogin(isBack);
    isOut_ = data.is_null();
    if (isOut_)
        return false;
    line->send(getKey().login, std::move(data), RoomLine::Drop, isBack ? seatHaste() : RoomLine::Soon);
    return true;
}

json BaseUser::loginToRoom(bool isBack, const json& more) const
{
    if (room_id <= 0 || playerId <= 0)
        return nullptr;
    json data{getSession(), room_id, playerId, aid};
    data.insert(data.end(), more.begin(), more.end());
    if (!isBack)
        data.push_back(Call::tellBattle());
    return data;
}

/// The newest session: the player may have logged in since sitting down, and servers refuse an old one.
std::string BaseUser::getSession() const
{
    const UserData* account = app ? app->userData.get() : nullptr;
    return account && account->playerId == playerId ? account->sessionId : sessionId;
}

BaseUser::SeatNews BaseUser::readSeatNews(int command, const json& data) const
{
    if (command == TcpFrame::Login && toInteger(data, 0) != 0)
        return SeatNews::Out;
    return command == kRoom && !data.empty() ? SeatNews::Told : SeatNews::None;
}

// ---- Out of step with the server

void BaseUser::resync(const std::string& why)
{
    if (isOver())
        return;
    logLine("room %lld is entered anew%s%s", room_id, why.empty() ? "" : ": ", why.c_str());
    stopPlaying();
    line->reconnect();
}

void BaseUser::stopPlaying()
{
    setReconnection(true);
    queue.restart();
    questions_.clear();
    dispatchEvent(OUT_OF_STEP);
}

// ---- The room

void BaseUser::setRoomInfo(const json& room)
{
    room_id = toInteger(room, "room_id");
    hid = int(toInteger(room, "hid"));
    room_ante = toInteger(room, "room_ante");
}

void BaseUser::roomClear()
{
    queue.restart();
    questions_.clear();
    roomPlayers.clear();
    viewerInfo.clear();
    chatList.clear();
    viewCallbackList.clear();
    room_id = 0;
}

BasePlayer* BaseUser::getPlayerInfo(long long id) const
{
    auto found = roomPlayers.find(id);
    return found == roomPlayers.end() ? nullptr : found->second.get();
}

BasePlayer* BaseUser::getRoomPlayerInfo(long long id) const
{
    if (BasePlayer* seated = getPlayerInfo(id))
        return seated;
    auto found = viewerInfo.find(id);
    return found == viewerInfo.end() ? nullptr : found->second.get();
}

long long BaseUser::getPlayerIdFrByAid(long long account) const
{
    for (const auto* people : {&roomPlayers, &viewerInfo})
        for (const auto& [id, player] : *people)
            if (player->aid == account)
                return id;
    return 0;
}

std::string BaseUser::getMembers() const
{
    json accounts = json::array();
    for (const auto* people : {&roomPlayers, &viewerInfo})
        for (const auto& [id, player] : *people)
            if (id != playerId)
                accounts.push_back(player->aid);
    return Json::encode(accounts);
}

// ---- The chat

void BaseUser::insertMessageHandle(const json& hostMessage)
{
    curChatMessage = readMessage(hostMessage, true);
    if (acceptsMessage(curChatMessage))
        chatList.insert(chatList.begin(), curChatMessage);
}

void BaseUser::setReciveMessage(const json& hostMessage)
{
    curChatMessage = readMessage(hostMessage, toInteger(hostMessage, "contentType") == ChatMessage::Text);
    if (!acceptsMessage(curChatMessage))
        return;
    chatList.push_back(curChatMessage);
    GameEvent::dispatchEvent(GameEvent::EVENT_SET_RECIVE_MESSAGE, {{"data", curChatMessage}});
}

ChatMessage BaseUser::readMessage(const json& hostMessage, bool encoded) const
{
    ChatMessage message;
    message.type = int(toInteger(hostMessage, "contentType"));
    message.playerId = getPlayerIdFrByAid(toInteger(hostMessage, "from"));
    message.message = toText(hostMessage, "content");
    if (encoded)
        message.message = Url::decode(message.message);
    message.url = toText(hostMessage, "url");
    message.moId = toText(hostMessage, "moId");
    message.extend = toText(hostMessage, "extend");
    const long long seconds = toInteger(decodedJson(fieldOf(hostMessage, "extend")), "audioTime");
    message.voiceTime = double(std::clamp(seconds, 0LL, kLongestVoice));
    message.to = toText(hostMessage, "to");
    return message;
}

bool BaseUser::acceptsMessage(const ChatMessage& message) const
{
    const Game::Chat& chat = Game::current().chat;
    if (chat.muted.empty() || message.playerId == playerId)
        return true;
    const bool isHere = message.playerId != 0; // a sender who isn't here can neither be muted nor shown
    return isHere && (chat.isOn.empty() || Preferences::flag(chat.isOn, true)) &&
           !Preferences::flag(chat.muted + std::to_string(message.playerId), false);
}
