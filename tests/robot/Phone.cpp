#include "tests/robot/Phone.h"

#include "app/MyApp.h"
#include "app/host/DesktopMail.h"
#include "app/utils/common/JsonValues.h"
#include "engine/base/Errors.h"
#include "engine/base/Random.h"
#include "engine/io/Json.h"
#include "tests/robot/World.h"

#include <set>

namespace robot {

namespace {

/// What the client asks the host app at the start. Without the answers, it cannot begin.
const std::set<std::string> kStart{"gameStart", "getClientInfo"};

/// What the host app agrees to do. A moody one (see Phone) sometimes refuses.
const std::set<std::string> kAgreed{"giveUserItem",     "startPay",           "shareToChat",    "shareToMoments",
                                    "saveToAlbum",      "sendGauntlet",       "makeFriends",    "startRecordAudio",
                                    "joinVoiceChannel", "enableVoiceChannel", "updateUserMail", "clearUserMailList"};

} // namespace

Phone::Phone(World& world)
    : world_(world), host_(world.visit().device == Visit::Ios ? StandInHost::Ios : StandInHost::Android)
{
    host_.listen = [this](const std::string& method, const json& values, const HostReply& reply) {
        listen(method, values, reply);
    };
}

void Phone::advance()
{
    while (!answers_.empty() && answers_.begin()->first <= world_.time())
        answers_.extract(answers_.begin()).mapped()();
}

void Phone::listen(const std::string& method, const json& values, const HostReply& reply)
{
    constexpr int kSeldom = 8;
    const bool isRefused = world_.isMoody && kAgreed.count(method) && Random::onceIn(kSeldom);
    const json said = isRefused ? json{{"result", 0}, {"code", 0}, {"params", {{"result", 0}}}} : serve(method, values);
    if (said.is_null())
        return;
    const auto again = [=] { reply(said); };
    if (method != "giveUserItem" || toInteger(fieldOf(said, "params"), "result") != 1)
        return answer(method, again, again);
    const auto first = [this, again, scene = Ref<ViewBase>(AppBase::getRunningScene())] {
        again();
        if (scene.get() == AppBase::getRunningScene())
            notify(world_.whenGiven);
    };
    answer(method, first, again);
}

void Phone::answer(const std::string& method, const std::function<void()>& first, const std::function<void()>& again)
{
    enum Mood { Usual, AtOnce, Late, Twice, Never };
    constexpr Mood kMoods[] = {Usual, Usual, Usual, AtOnce, AtOnce, Late, Late, Twice, Never};
    constexpr float kSoon = 5, kLate = 200;
    const Mood mood = world_.isMoody ? Random::oneOf(kMoods) : Usual;
    const bool isStart = kStart.count(method);
    const double later = world_.time() + Random::real(0.1f, isStart || Random::onceIn(2) ? kSoon : kLate);
    if (mood == Usual || mood == Twice)
        Stage::get().later(first);
    if (mood == AtOnce)
        first();
    if (mood == Late || (mood == Never && isStart))
        answers_.emplace(later, first);
    if (mood == Twice)
        answers_.emplace(later, again);
}

json Phone::serve(const std::string& method, const json& values)
{
    const auto value = [&](size_t place, const char* key) {
        return toInteger(values.is_array() ? values.at(place) : fieldOf(values, key));
    };
    const Visit& visit = world_.visit();
    if (method == "gameStart")
        return {{"gameId", visit.gameId}, {"language", visit.language}, {"params", R"({"orientation":1})"}};
    if (method == "getClientInfo") {
        json info{{"gameId", visit.gameId},
                  {"uid", visit.player},
                  {"session", "of the host"},
                  {"language", visit.language},
                  {"fighting", int(visit.isChallenge)}};
        if (!visit.extra.is_null())
            info["extra"] = visit.extra.dump();
        return info;
    }
    if (method == "giveUserItem")
        return world_.giveItem(
            {{"aid", value(0, "aid")}, {"giftId", value(1, "giftId")}, {"giftNum", value(2, "giftNum")}});
    if (method == "startPay") {
        if (server::Account* player = world_.account())
            player->paidProducts.push_back(std::to_string(value(0, "product_id")));
        return {{"result", 1}};
    }
    if (method == "getUserMailList")
        return DesktopMail::list();
    if (method == "showInput")
        return {{"text", "something"}};
    if (kAgreed.count(method))
        return {{"result", 1}, {"code", method == "startRecordAudio" ? 1 : 1000}};
    return nullptr;
}

} // namespace robot
