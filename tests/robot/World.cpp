#include "tests/robot/World.h"

#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/StartUp.h"
#include "app/host/DesktopHost.h"
#include "app/host/DesktopMail.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "config/Config.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/io/Secrets.h"
#include "engine/io/Wire.h"
#include "engine/render/SheetLoader.h"

#include <cstdlib>

namespace robot {

namespace {

/// Some moment of some week, so that seasons end and tournaments begin.
double chooseBegin()
{
    constexpr double kSomeMonday = 1704067200;
    constexpr int kWeek = 7 * 24 * 3600;
    const double begin = kSomeMonday + Random::whole(0, kWeek - 1);
    Clock::set(begin);
    Wire::isLocal = true;
    return begin;
}

} // namespace

/// The desktop's stand-in for the host, which takes the money for gifts, too.
class World::Desktop : public DesktopHost {
public:
    explicit Desktop(World& world) : world_(world) {}

    bool call(const HostCall& call) override
    {
        if (call.method() != "giveUserItem")
            return DesktopHost::call(call);
        const auto& arguments = call.arguments();
        arguments.back().callback(world_.giveItem(arguments[1].value, arguments[2].value));
        return true;
    }

private:
    World& world_;
};

World::World() : begin_(chooseBegin()), now_(begin_)
{
    setenv("TZ", "UTC", 1);
    Files::setRoots({"res", "build/assets"});
}

World::~World()
{
    close();
    DesktopHost::answersAll = false;
    Wire::isLocal = false;
    Clock::set(0);
}

void World::letKnow(const std::string& player, int gameId)
{
    constexpr int kLevel = 6;
    server::Account& account = *dev.lobby.logIn(player);
    account.setLevel(gameId, kLevel);
    account.guide[gameId] = UserData::kRefusedGuide;
    account.hints[gameId] = {ludo::PlayHint};
}

void World::open(const Visit& visit)
{
    close();
    visit_ = visit;
    if (visit.device != Visit::Ios) // there the process goes on, and what it knows with it
        resetGlobals();
    Platform::reset();
    config = Config();
    config.SHOW_FPS = false;
    config.SERVER_URL = dev.url();
    config.URL_HEAD_ICON_FILE = dev.url() + "icons/";
    stage_.emplace();
    if (visit.device == Visit::Desktop) {
        Host::set(std::make_unique<Desktop>(*this));
        DesktopHost::answersAll = true;
        Platform::language = visit.language;
        Preferences::setText("openid", visit.player); // he has logged in before
        Preferences::setText("gameId", std::to_string(visit.gameId));
        Secrets::set("password", "any");
        exchange_.emplace();
    } else {
        phone_.emplace(visit.device == Visit::Ios ? StandInHost::Ios : StandInHost::Android);
        phone_->serve = [this](const std::string& method, const json& values) { return serve(method, values); };
    }
    startUp();
    setErrorReporter([this](const ErrorReport& error) { errors.push_back(error); });
}

void World::close()
{
    if (!stage_)
        return;
    qelGlobalfunctionOnPause();
    app.reset();
    exchange_.reset();
    stage_.reset();
    phone_.reset();
    Host::set(nullptr);
    setErrorReporter(nullptr);
}

// ---- Time

void World::pass(double seconds)
{
    now_ += seconds;
    Clock::set(now_);
    dev.advance(seconds);
}

void World::frame()
{
    constexpr float kFrame = 1 / 30.0f;
    pass(kFrame);
    stage_->advance(kFrame);
    SheetLoader::finishReading();
}

void World::sleep(double seconds)
{
    constexpr double kStep = 0.25;
    const auto tell = [this](const char* function, const char* event) {
        if (visit_.device == Visit::Android)
            HostNews::call(function);
        else if (visit_.device == Visit::Ios)
            stage_->events().dispatch({event});
    };
    tell("qelGlobalfunctionOnPause", kEnteredBackground);
    for (double passed = 0; passed < seconds; passed += kStep)
        pass(kStep);
    tell("qelGlobalfunctionOnResume", kEnteredForeground);
    stage_->advance(float(seconds));
}

// ---- The host app

server::Account* World::account()
{
    return app && app->userData ? dev.lobby.findSession(app->userData->sessionId) : nullptr;
}

/// He agrees to all, and takes the money for it.
json World::serve(const std::string& method, const json& values)
{
    const auto value = [&](size_t place, const char* key) {
        return toInteger(values.is_array() ? values.at(place) : fieldOf(values, key));
    };
    if (method == "gameStart")
        return {{"gameId", visit_.gameId}, {"language", visit_.language}, {"params", R"({"orientation":1})"}};
    if (method == "getClientInfo")
        return {{"gameId", visit_.gameId},
                {"uid", visit_.player},
                {"session", "of the host"},
                {"language", visit_.language}};
    if (method == "giveUserItem")
        return giveItem(int(value(1, "giftId")), int(value(2, "giftNum")));
    if (method == "startPay") {
        if (server::Account* player = account())
            player->paidProducts.push_back(std::to_string(value(0, "product_id")));
        return {{"result", 1}};
    }
    if (method == "getUserMailList")
        return DesktopMail::list();
    if (method == "showInput")
        return {{"text", "something"}};
    for (const char* asked :
         {"shareToChat", "shareToMoments", "saveToAlbum", "sendGauntlet", "makeFriends", "startRecordAudio",
          "enableVoiceChannel", "joinVoiceChannel", "updateUserMail", "clearUserMailList"})
        if (method == asked)
            return {{"result", 1}, {"code", method == "startRecordAudio" ? 1 : 1000}};
    return nullptr;
}

json World::giveItem(int giftId, int count)
{
    constexpr long long kEgg = 50;
    const GiftItem* gift = GiftStyle::current().find(giftId);
    const long long gold = (gift ? gift->gold : kEgg) * count, diamonds = (gift ? gift->price : 0) * count;
    server::Account* player = account();
    if (!player || !player->pay(gold, diamonds))
        return {{"params", {{"result", 0}}}};
    return {{"params", {{"result", 1}, {"gold", player->gold}, {"diamond", player->diamonds}}}};
}

} // namespace robot
