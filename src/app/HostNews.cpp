#include "app/HostNews.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/TalkButton.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/Claims.h"
#include "app/utils/network/Http.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "engine/audio/Audio.h"
#include "engine/base/Clock.h"
#include "engine/base/Errors.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <optional>

namespace {

/// Seconds until the running scene learns that the program is back on the screen, or that the session has ended.
constexpr float kHookDelay = 0.3f;

/// Passes news on to the running scene. A scene that has just been opened gets the news in the next frame, when its
/// views are built.
void tellScene(std::function<void(ViewBase& scene)> news)
{
    ViewBase* scene = AppBase::getRunningScene();
    if (scene && scene->onStage())
        news(*scene);
    else if (scene)
        delayCallBack(scene, 0, [scene, news = std::move(news)] { news(*scene); });
}

void pauseSounds()
{
    Audio::pauseMusic();
    Audio::pauseEffects();
}

void resumeSounds()
{
    Audio::resumeMusic();
    Audio::resumeEffects();
}

struct Departure {
    double time;
    long long serverTime;
};
std::optional<Departure> departure_;

/// Adds the time off the screen to the server's clock, which has not ticked meanwhile. If a reply has set the clock
/// already, the later time counts.
void catchUpWithServer()
{
    if (departure_ && departure_->serverTime > 0)
        SERVERTIME = std::max(SERVERTIME, departure_->serverTime + std::llround(Clock::monotonic() - departure_->time));
    departure_.reset();
}

} // namespace

void IMonMsg(const json& message)
{
    const json record = decodedJson(message);
    if (app && app->gameUser && record.is_object() && !Preferences::flag("isChat", false))
        app->gameUser->setReciveMessage(record);
}

void qelGlobalfunctionOnResume()
{
    Stage::get().setPaused(false);
    catchUpWithServer();
    resumeSounds();
    Claims::claimAll(); // the pause until the next claim has not gone on meanwhile
    delayCallBack(AppBase::getRunningScene(), kHookDelay,
                  [] { tellScene([](ViewBase& scene) { scene.qelGlobalfunctionOnResume(); }); });
}

void qelGlobalfunctionOnPause()
{
    tellScene([](ViewBase& scene) { scene.qelGlobalfunctionOnPause(); });
    letGoOfTalkButton();
    pauseSounds();
    Stage::get().setPaused(true);
    if (!departure_) // some host apps report a departure twice
        departure_ = Departure{Clock::monotonic(), SERVERTIME};
    Preferences::save(); // the system may end the client before it is back on the screen
}

void qelGlobalOnSessionExpired()
{
    static Timer delay; // not a timer of the scene, which may be about to close
    delay = Stage::get().scheduler().once(
        [ended = Http::session()] {
            if (Http::session() != ended)
                return;
            tellScene([](ViewBase& scene) {
                scene.qelGlobalfunctionOnPause();
                if (scene.isOnline())
                    NetworkNotice::askForLogin();
            });
        },
        kHookDelay);
}

void qelGlobalOnReceiveNewMail(const json& notice)
{
    const json record = decodedJson(notice);
    if (app && app->userData && hasField(record, "mailCount"))
        app->userData->setNewMailSign(int(toInteger(record, "mailCount")));
}

void qelGlobalOnNetworkStateChanged(const json& notice)
{
    constexpr int kIsBack = 1;
    const json record = decodedJson(notice);
    if (toInteger(record, "state") == kIsBack)
        Claims::claimAll();
    if (hasField(record, "state"))
        tellScene([state = int(toInteger(record, "state"))](ViewBase& scene) {
            scene.qelGlobalOnNetworkStateChanged(state);
        });
}

void qelGlobalOnAdvertisingEnd()
{
    Claims::readAccount();
}

void qelGlobalOnVoiceVolume(const json& notice)
{
    json levels = decodedJson(notice);
    if (Platform::name() == "ios")
        levels = hasField(levels, "volume") ? decodedJson(levels["volume"]) : json::object();
    if (!levels.is_object())
        return;
    std::map<std::string, int> volumes;
    for (const auto& [account, level] : levels.items())
        volumes[account] = int(toInteger(level));
    tellScene([volumes](ViewBase& scene) { scene.qelGlobalOnSpyVoiceVolume(volumes); });
}

bool HostNews::call(const std::string& name, const json& argument)
{
    static const std::map<std::string, HostReply> functions{
        {"IMonMsg", IMonMsg},
        {"qelGlobalfunctionOnResume", [](const json&) { qelGlobalfunctionOnResume(); }},
        {"qelGlobalfunctionOnPause", [](const json&) { qelGlobalfunctionOnPause(); }},
        {"qelGlobalOnSessionExpired", [](const json&) { qelGlobalOnSessionExpired(); }},
        {"qelGlobalOnReceiveNewMail", qelGlobalOnReceiveNewMail},
        {"qelGlobalOnNetworkStateChanged", qelGlobalOnNetworkStateChanged},
        {"qelGlobalOnAdvertisingEnd", [](const json&) { qelGlobalOnAdvertisingEnd(); }},
        {"qelGlobalOnVoiceVolume", qelGlobalOnVoiceVolume},
    };
    auto found = functions.find(name);
    if (found != functions.end())
        notify(found->second, argument);
    return found != functions.end();
}

void HostNews::subscribe(HostCall& firstCall)
{
    const std::pair<const char*, HostReply> handlers[] = {
        {"IMHandler", IMonMsg},
        {"newMailHandler", qelGlobalOnReceiveNewMail},
        {"NetworkStateChanged", qelGlobalOnNetworkStateChanged},
        {"AdvertisingEnd", [](const json&) { qelGlobalOnAdvertisingEnd(); }},
        {"VoiceVolume", qelGlobalOnVoiceVolume},
    };
    for (const auto& [key, handler] : handlers)
        firstCall.onIos().callback(handler, key);
    if (Platform::name() != "ios")
        return;
    Stage::get().events().listen(kEnteredForeground, [](const Event&) { qelGlobalfunctionOnResume(); });
    Stage::get().events().listen(kEnteredBackground, [](const Event&) { qelGlobalfunctionOnPause(); });
}
