#include "tests/robot/World.h"

#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/StartUp.h"
#include "app/host/DesktopHost.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/utils/models/UserData.h"
#include "config/Config.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/io/Secrets.h"
#include "engine/io/Wire.h"
#include "engine/render/PictureReader.h"

#include <cstdlib>

namespace robot {

namespace {

constexpr float kFrame = 1 / 30.0f;
constexpr int kSlowFrames = 20; // frames that a slow device takes to read pictures

/// Sets the clock to a random moment of a week, and returns it. So some runs see a season end or a tournament begin.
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

std::string oddName()
{
    static const std::string kNames[] = {"a tree",
                                         " ",
                                         "W",
                                         "WWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWWW",
                                         "the one who never says how long a name will be in the end",
                                         "👩‍👩‍👧‍👦🏳️‍🌈🦊🎲",
                                         "محمد Omar 3",
                                         "عبد الرحمن بن عبد العزيز آل سعود الكبير",
                                         "Z̤͔͝a̷l̶g̸o̵",
                                         "%s {value} \\n \"<b>",
                                         "two\nlines",
                                         "एक लंबा नाम जो खत्म नहीं होता"};
    return Random::oneOf(kNames);
}

World::World()
    : begin_(chooseBegin()),
      isMoody(Random::onceIn(2)),
      framesToRead_(Random::onceIn(2) ? 1 : kSlowFrames),
      now_(begin_)
{
    PictureReader::pace = PictureReader::Pace::Told;
    dev.lobby.isStrange = Random::onceIn(2);
    constexpr float kLatest = 20;
    if (Random::onceIn(2))
        dev.lobby.guestsLate = Random::real(0, kLatest);
    for (server::Account& person : dev.lobby.accounts())
        if (Random::onceIn(3))
            person.username = oddName();
    setenv("TZ", "UTC", 1);
    Files::setRoots({"res", "build/assets"});
}

World::~World()
{
    kill();
    PictureReader::pace = PictureReader::Pace::Beside;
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
    kill();
    visit_ = visit;
    if (visit.device != Visit::Ios) // on iOS the process goes on, and keeps its globals
        resetGlobals();
    Platform::reset();
    config = Config();
    config.SHOW_FPS = false;
    config.SERVER_URL = dev.url();
    config.URL_HEAD_ICON_FILE = dev.url() + "icons/";
    stage_.emplace();
    if (visit.device == Visit::Desktop) {
        DesktopHost::answersAll = true;
        Platform::language = visit.language;
        Preferences::setText("openid", visit.player); // the player has logged in before
        Preferences::setText("gameId", std::to_string(visit.gameId));
        Secrets::set("password", "any");
        exchange_.emplace();
    } else {
        phone_.emplace(*this);
    }
    startUp();
    setErrorReporter([this](const ErrorReport& error) { errors.push_back(error); });
}

void World::closeWindow()
{
    if (app) {
        const OwnTimer others(stage_->scheduler().schedule([this] { pass(kFrame); }, 0)); // the server plays on
        app->leaveWaitingRooms();
    }
    kill();
}

void World::kill()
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

void World::pass(double seconds)
{
    now_ += seconds;
    Clock::set(now_);
    dev.advance(seconds);
}

void World::frame()
{
    constexpr float kSlow = 0.2f, kSlowest = 1.5f;
    const float seconds = isSlow ? Random::real(kSlow, kSlowest) : kFrame;
    for (float left = seconds; left > 0; left -= kFrame)
        pass(std::min(left, kFrame));
    if (!stage_)
        return;
    releaseFriend();
    if (phone_)
        phone_->advance();
    stage_->advance(seconds);
    if (++frames_ % framesToRead_ == 0)
        PictureReader::finishReading();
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

long long World::inviteTo(const server::Hall& hall)
{
    server::Terms terms{hall.gameId, hall.hid, hall.antes.empty() ? hall.ante : hall.antes.front(), 1};
    terms.isPrivate = true;
    friend_ = &dev.lobby.accounts().front();
    friend_->sessionId = "a friend's";
    return dev.lobby.sitDown(*friend_, terms)->roomId;
}

/// Makes the friend a made-up player again once somebody has joined them, or their table is gone.
void World::releaseFriend()
{
    const std::shared_ptr<server::Table> table = friend_ ? friend_->table.lock() : nullptr;
    if (friend_ && (!table || table->players().size() > 1))
        std::exchange(friend_, nullptr)->sessionId.clear();
}

server::Account* World::account()
{
    return app && app->userData ? dev.lobby.findSession(app->userData->sessionId) : nullptr;
}

std::shared_ptr<server::Table> World::table()
{
    const server::Account* player = account();
    return player ? player->table.lock() : nullptr;
}

json World::giveItem(const json& gift)
{
    const server::Account* player = account();
    return player ? dev.host.exchange({{"aid", player->aid}, {"gift", gift}}) : json{{"params", {{"result", 0}}}};
}

} // namespace robot
