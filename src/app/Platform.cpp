#include "app/Platform.h"

#include "app/Call.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/host/Host.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/network/Http.h"
#include "app/utils/views/common/AlertView.h"
#include "config/Config.h"
#include "engine/audio/Audio.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/io/Json.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <utility>

namespace {

std::optional<long long> voiceChannel_;

void takeLaunchRecord(const json& info)
{
    Platform::gameId = int(toInteger(info, "gameId"));
    Platform::uid = toText(info, "uid");
    Platform::sessionId = toText(info, "session");
    Platform::language = toText(info, "language");
    if (info.contains("mailCount"))
        Platform::newMailNum = int(toInteger(info, "mailCount"));
    const json extra = decodedJson(info.value("extra", json()));
    Call call{Platform::gameId, toInteger(extra, "teamId"), toInteger(extra, "roomId"),
              toInteger(info, "fighting") == 1};
    call.link = int(toInteger(extra, "gameLink"));
    Call::current = call;
}

bool call(const HostCall& call)
{
    const bool called = Host::get().call(call);
    if (!called)
        logLine("ERROR: sdk %s error", call.method().c_str());
    return called;
}

bool callForPlayer(const HostCall& wanted)
{
    const bool called = call(wanted);
    if (!called)
        AlertView::toast(clientTexts.get("AN_UNKNOW_ERROR"));
    return called;
}

/// Has the host app show something over the client. The second tap of a double tap is then ignored.
void openForPlayer(const HostCall& wanted)
{
    if (callForPlayer(wanted))
        TouchDispatcher::viewChanged();
}

/// Wraps the callback of a call, so that it gets each answer as a record, though some host apps send JSON text. An
/// answer that repeats the last one is dropped.
HostReply reading(Platform::Reply callback)
{
    if (!callback)
        return nullptr;
    return [callback = std::move(callback), last = std::make_shared<std::optional<json>>()](const json& reply) {
        const json record = decodedJson(reply);
        const bool isRepeated = *last && **last == record;
        *last = record;
        if (!isRepeated)
            callback(record);
    };
}

HostCall shareCall(const char* method, const Platform::Share& share)
{
    return HostCall(method)
        .number("type", share.type)
        .text("img", share.img)
        .text("title", share.title.encoded())
        .text("description", share.description.encoded())
        .text("link", share.link)
        .text("extend", share.extend);
}

void takeBalances(const json& paid)
{
    if (!app || !app->userData)
        return;
    ++app->userData->orders;
    if (hasField(paid, "gold"))
        app->userData->setGold(toInteger(paid, "gold"));
    if (hasField(paid, "diamond"))
        app->userData->setDiamonds(toInteger(paid, "diamond"));
}

/// Whether the host app has answered that the player has paid. Some host apps say true in place of 1.
bool hasPaid(const json& reply)
{
    const json& result = fieldOf(reply, "result");
    return result.is_boolean() ? result.get<bool>() : toInteger(result) == 1;
}

/// Passes on the answers of the host app up to the first "paid". Later ones are dropped, so that nothing counts as paid
/// twice.
Platform::Reply untilPaid(std::function<void(bool isPaid, const json& reply)> callback)
{
    return [callback = std::move(callback), isOver = std::make_shared<bool>()](const json& reply) {
        if (*isOver)
            return;
        *isOver = hasPaid(reply);
        callback(*isOver, reply);
    };
}

} // namespace

std::string Platform::name()
{
    return Host::get().platform();
}

void Platform::init(std::function<void()> onReady)
{
    if (isDesktop()) {
        onReady();
        return;
    }
    HostCall getClientInfo("getClientInfo");
    getClientInfo.callback(reading([onReady = std::move(onReady)](const json& info) {
        takeLaunchRecord(info.is_object() ? info : json::object());
        onReady();
    }));
    HostNews::subscribe(getClientInfo);
    call(getClientInfo);
}

void Platform::reset()
{
    gameId = newMailNum = 0;
    uid = sessionId = "";
    language = "en";
    Call::current = {};
    latitude = longitude = 0;
}

void Platform::sendMsg(ChatMessage::Type type, const std::string& members, long long roomId, const std::string& content)
{
    call(HostCall("sendMessage")
             .number("type", type)
             .record("roomId", roomId)
             .text("members", members)
             .text("content", content)
             .text("url", "")
             .text("extend", ""));
}

void Platform::startRecordAudio(long long roomId, const std::string& members, Reply callback)
{
    callForPlayer(HostCall("startRecordAudio")
                      .record("roomId", roomId)
                      .text("members", members)
                      .callback(reading(std::move(callback))));
}

void Platform::stopRecord()
{
    call(HostCall("stopRecordAudio"));
}

void Platform::startPlayAudio(const std::string& taskId)
{
    callForPlayer(HostCall("startPlayAudio").text("taskId", taskId).callback(nullptr));
}

void Platform::getMessageList(long long roomId, int count, int desc, Reply callback)
{
    call(HostCall("getMessageList")
             .record("roomId", roomId)
             .number("count", count)
             .number("desc", desc)
             .callback(reading(std::move(callback))));
}

void Platform::joinVoiceChannel(long long channelId, Reply callback)
{
    voiceChannel_ = channelId;
    call(HostCall("joinVoiceChannel").record("channelId", channelId).callback(reading(std::move(callback))));
}

void Platform::enableVoiceChannel(bool enable, Reply callback)
{
    call(HostCall("enableVoiceChannel").number("enable", enable).callback(reading(std::move(callback))));
}

void Platform::leaveVoiceChannel()
{
    if (std::exchange(voiceChannel_, std::nullopt))
        call(HostCall("leaveVoiceChannel"));
}

void Platform::setVoiceChannelVolume(int volume, Reply callback)
{
    call(HostCall("setVoiceChannelVolume").number("volume", volume).callback(reading(std::move(callback))));
}

void Platform::shareChats(const Share& share, long long roomId, std::function<void(bool)> callback)
{
    callForPlayer(shareCall("shareToChat", share)
                      .number("roomId", roomId)
                      .callback(reading([callback = std::move(callback)](const json& reply) {
                          if (callback && hasField(reply, "result"))
                              callback(toInteger(reply, "result") == 1);
                      })));
}

void Platform::shareToMoments(const Share& share, std::function<void(int)> callback)
{
    const auto answered = [callback = std::move(callback)](const json& reply) {
        if (callback && hasField(reply, "result"))
            callback(int(toInteger(reply, "result")));
    };
    if (!callForPlayer(shareCall("shareToMoments", share).callback(reading(answered))))
        answered({{"result", 0}});
}

void Platform::sendGauntlet(long long roomId, const HostText& title, const HostText& content, const json& extra,
                            Reply callback)
{
    if (!call(HostCall("sendGauntlet")
                  .number("roomId", roomId)
                  .text("title", title.encoded())
                  .text("content", content.encoded())
                  .text("extra", Json::encode(extra))
                  .callback(reading(callback))))
        notify(callback, json());
}

void Platform::makeFriends(long long aid, const std::string& content, Reply callback)
{
    if (!callForPlayer(HostCall("makeFriends")
                           .number("uid", aid)
                           .text("content", content)
                           .number("follow", 1)
                           .callback(reading(callback))))
        notify(callback, json());
}

void Platform::getUserMailList(int start, Reply callback)
{
    if (!callForPlayer(HostCall("getUserMailList").number("start", start).callback(reading(callback))))
        notify(callback, json());
}

void Platform::clearUserMailList(Reply callback)
{
    call(HostCall("clearUserMailList").callback(reading(std::move(callback))));
}

void Platform::updateUserMail(MailCommand cmd, int state, int flag, long long mailId, Reply callback)
{
    call(HostCall("updateUserMail")
             .number("cmd", cmd)
             .number("state", state)
             .number("flag", flag)
             .number("mailId", mailId)
             .callback(reading(std::move(callback))));
}

void Platform::clearMailMessage()
{
    call(HostCall("clearMailMessage"));
}

void Platform::startPay(const json& productId, std::function<void(bool)> callback)
{
    const Reply answered = untilPaid(
        [order = Claims::begin(toInteger(productId)), callback = std::move(callback)](bool isPaid, const json&) {
            Claims::end(order, isPaid);
            if (callback)
                callback(isPaid);
        });
    if (!callForPlayer(HostCall("startPay")
                           .onAndroid()
                           .number("product_id", toInteger(productId))
                           .onIos()
                           .record("product_id", productId)
                           .callback(reading(answered), "callback")))
        answered(nullptr);
}

void Platform::sendPlayerGift(long long aid, int giftId, int giftNum, std::function<void()> callback,
                              std::function<void()> refused)
{
    constexpr float kPatience = 15;
    const auto isAnswered = std::make_shared<bool>();
    const Reply answered = untilPaid([callback = std::move(callback), refused = std::move(refused),
                                      session = Http::session(), isAnswered](bool isPaid, const json& paid) {
        *isAnswered = true;
        if (isPaid && session == Http::session())
            takeBalances(paid);
        else
            Claims::readAccount();
        if (isPaid)
            return notify(callback);
        if (!paid.is_object())
            return; // without an answer, the gift may be paid
        AlertView::toast(clientTexts.get("GIFT_NOT_GIVEN"));
        notify(refused);
    });
    const auto read = [answered](const json& reply) { answered(decodedJson(fieldOf(reply, "params"))); };
    if (!call(HostCall("giveUserItem")
                  .number("aid", aid)
                  .number("giftId", giftId)
                  .number("giftNum", giftNum)
                  .callback(reading(read))))
        answered(json::object());
    const auto lookAgain = [isAnswered] {
        if (!*isAnswered)
            Claims::readAccount(); // the gift may be paid although no answer has come
    };
    if (app)
        Stage::get().scheduler().once(lookAgain, kPatience);
}

void Platform::sendNotification(const Notification& notification)
{
    call(HostCall("sendNotification")
             .record("id", notification.id)
             .text("title", notification.title.encoded())
             .text("body", notification.body.encoded())
             .record("delay", notification.delay)
             .record("repeatNum", notification.repeatNum)
             .number("duration", notification.duration)
             .onAndroid()
             .number("extra", 0)
             .onIos()
             .text("extra", "{}")
             .number("launch", notification.launch));
}

void Platform::openAdvertising()
{
    openForPlayer(HostCall("openAdvertising"));
}

void Platform::openBrowser(const std::string& title, const std::string& url)
{
    openForPlayer(HostCall("openBrowser").text("title", title).text("url", url));
}

void Platform::vibrator(int milliseconds)
{
    call(HostCall("vibrate").onAndroid().number("milliseconds", milliseconds));
}

void Platform::saveToAlbum(const std::string& sourcePath, std::function<void()> callback)
{
    auto saved = [callback = std::move(callback)](const json&) {
        if (callback)
            callback();
    };
    callForPlayer(HostCall("saveToAlbum")
                      .text("sourcePath", sourcePath)
                      .onAndroid()
                      .text("", "")
                      .onAndroid()
                      .number("", 1)
                      .callback(reading(saved)));
}

void Platform::getipv6host(const std::string& host, int port, std::function<void(const std::string&)> callback)
{
    auto answered = [host, callback](const json& reply) {
        const bool mapped = toInteger(reply, "isipv6") == 1;
        config.ISIPV6 = mapped;
        const std::string address = mapped ? toText(reply, "host") : "";
        callback(address.empty() ? host : address);
    };
    if (name() != "ios" ||
        !call(HostCall("getIPV6").text("host", host).number("port", port).callback(reading(answered))))
        callback(host);
}

void Platform::getUUID(std::function<void(const std::string&)> callback)
{
    if (name() != "ios")
        return;
    call(HostCall("getUUID").callback(reading([callback = std::move(callback)](const json& reply) {
        std::string uuid = toText(reply, "uuid");
        uuid.erase(std::remove(uuid.begin(), uuid.end(), '-'), uuid.end());
        if (!uuid.empty())
            callback(uuid);
    })));
}

void Platform::showInput(const std::string& text, std::function<void(const std::string&)> callback,
                         const std::string& title, std::function<void(const std::string&)> unsent)
{
    const auto answered = [callback, unsent](const json& reply) {
        const std::string text = toText(reply, "text");
        if (!text.empty())
            callback(text);
        else if (hasField(reply, "unsent"))
            notify(unsent, toText(reply, "unsent"));
    };
    callForPlayer(
        HostCall("showInput").text("params", text).callback(reading(answered)).onDesktop().text("title", title));
}

void Platform::hideInput()
{
    call(HostCall("hideInput"));
}

void Platform::log(const std::string& tag, const std::string& message, int level)
{
    if (name() == "android")
        call(HostCall("log").text("tag", tag).number("level", level ? level : 1).text("message", message));
}

void Platform::finishGame()
{
    if (name() == "ios") {
        const std::optional<long long> channel = voiceChannel_;
        leaveVoiceChannel(); // first, since the host app may ignore calls after "finishGame"
        if (!call(HostCall("finishGame"))) {
            if (channel)
                joinVoiceChannel(*channel);
            Stage::get().setPaused(false);
            return;
        }
        // The process is the host app's and goes on, so the client has to free its memory.
        Pictures::releaseAll();
        Audio::stopMusic();
        Audio::releaseEffects();
    }
    Stage::get().end();
}
