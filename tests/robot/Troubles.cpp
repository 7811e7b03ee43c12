#include "tests/robot/Troubles.h"

#include "app/Globals.h"
#include "app/HostNews.h"
#include "app/utils/views/lobby/LanguageChoice.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "tests/support/Nonsense.h"

#include <cmath>

namespace robot {

namespace {

using server::Trouble;

constexpr double kNever = 1e6;
/// Seconds for the client to notice that a line is dead.
constexpr double kHeartbeats = 65;

void tellPhone(const World& world, const std::string& news, const json& argument = nullptr)
{
    if (world.visit().device != Visit::Desktop)
        HostNews::call(news, argument);
}

void tellNetwork(const World& world, int state)
{
    tellPhone(world, "qelGlobalOnNetworkStateChanged", {{"state", state}});
}

void cutLines(World& world)
{
    world.dev.stop();
    world.dev.start();
}

void answerAll(World& world)
{
    world.dev.trouble = {};
}

void talkNonsenseNowAndThen(World& world)
{
    world.dev.trouble.retell = [](json& data) {
        if (Random::onceIn(4))
            talkNonsense(data, [](size_t end) { return size_t(Random::whole(0, int(end) - 1)); });
    };
}

template <Trouble::Answers answers> void answerSo(World& world)
{
    world.dev.trouble.answers = answers;
}

} // namespace

const std::vector<Troubles::Kind>& Troubles::kinds()
{
    static const std::vector<Kind> kinds{
        {"the web server takes its time", 5, 40,
         [](World& world) { world.dev.trouble.answersLate = Random::real(0.5f, 15); }, answerAll},
        {"the web server does not answer", 1, 30, [](World& world) { world.dev.trouble.answersLate = kNever; },
         answerAll},
        {"answers are lost", 1, 20, answerSo<Trouble::Lost>, answerAll},
        {"all is refused", 1, 20, answerSo<Trouble::Refused>, answerAll},
        {"all is refused without a word", 1, 20, answerSo<Trouble::Wordless>, answerAll},
        {"a hotel's page answers", 1, 20, answerSo<Trouble::WebPage>, answerAll},
        {"the session has ended", 1, 5, answerSo<Trouble::SessionEnded>, answerAll},
        {"the lines are cut", 0, 0, cutLines, answerAll},
        {"the game server falls silent", 1, 30, [](World& world) { world.dev.trouble.matchesLate = kNever; }, answerAll,
         true},
        {kNonsense, 5, 60, talkNonsenseNowAndThen,
         [](World& world) {
             answerAll(world);
             cutLines(world); // so that the client logs in again, and gets the true state of the match
         }},
        {"the host's session has expired", 0, 0, [](World& world) { tellPhone(world, "qelGlobalOnSessionExpired"); },
         answerAll},
        {"an advert is over", 0, 0, [](World& world) { tellPhone(world, "qelGlobalOnAdvertisingEnd"); }, answerAll},
        {"the network is gone", 1, 60,
         [](World& world) {
             world.dev.stop();
             tellNetwork(world, 0);
         },
         [](World& world) {
             world.dev.start();
             tellNetwork(world, 1);
         }},
        {"another network", 0, 2, [](World& world) { world.dev.trouble.matchesLate = kNever; },
         [](World& world) {
             answerAll(world);
             tellNetwork(world, 1);
         },
         true},
        {"the device is slow", 1, 30, [](World& world) { world.isSlow = true; },
         [](World& world) { world.isSlow = false; }},
        {"another window", 0, 0,
         [](World& world) {
             constexpr Size kWindows[] = {{720, 1280}, {576, 1280}, {1080, 2400}, {768, 1024}, {1280, 720}};
             world.stage().setWindow(Random::oneOf(kWindows));
         },
         answerAll},
    };
    return kinds;
}

void Troubles::advance()
{
    constexpr float kLeastCalm = 30, kMostCalm = 240;
    if (!only && world_.time() >= trip_)
        makeTrip();
    if (current_ && world_.time() >= next_) {
        current_->end(world_);
        found_ = over_ = world_.time();
        if (current_->killsLines)
            found_ += kHeartbeats;
        logLine("robot: it is over: %s", current_->name);
        current_ = nullptr;
        next_ = over_ + Random::real(kLeastCalm, kMostCalm);
    } else if (!current_ && world_.time() >= next_) {
        do
            current_ = &Random::oneOf(kinds());
        while (only && std::string(current_->name) != only);
        logLine("robot: %s", current_->name);
        current_->begin(world_);
        next_ = world_.time() + Random::real(float(current_->least), float(current_->most));
    }
}

void Troubles::makeTrip()
{
    constexpr float kLongest = 600, kMostBetween = 900;
    const float seconds = std::pow(kLongest, Random::real());
    logLine("robot: %.0f s in the background", seconds);
    world_.sleep(seconds);
    trip_ = world_.time() + Random::real(0, kMostBetween);
    if (!current_)
        found_ = over_ = world_.time();
}

void Troubles::end()
{
    if (current_)
        current_->end(world_);
    current_ = nullptr;
    found_ = over_ = world_.time();
    next_ = over_ + 10;
}

} // namespace robot
