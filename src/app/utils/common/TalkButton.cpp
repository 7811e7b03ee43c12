#include "app/utils/common/TalkButton.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/views/chat/ChatGameSoundView.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/audio/Audio.h"
#include "engine/base/Clock.h"
#include "engine/io/Json.h"

namespace {

/// Seconds after which a press counts as holding.
constexpr float kHold = 0.2f;
/// Seconds that the host app needs between two recordings.
constexpr double kRest = 0.3;
constexpr int kOverlayZ = 130;
constexpr int kHeldTag = 13001;

/// Counts presses and releases, so that an answer of the host app that comes after the release is known as late.
int touches_ = 0;

void startRecording(ViewBase& scene)
{
    if (!app->gameUser)
        return;
    const double now = Clock::monotonic();
    const double rested = now - scene.soundTime;
    if (scene.drawBg)
        scene.soundTime = now;
    if (rested < kRest)
        return;
    Audio::pauseEffects();
    Audio::pauseMusic();
    auto answered = [&scene, hold = touches_](const nlohmann::json& reply) {
        if (toInteger(reply, "code") != 1 || hold != touches_)
            return;
        KW::remove(scene.drawBg);
        scene.drawBg = scene.add(std::make_unique<ChatGameSoundView>(), kOverlayZ);
    };
    Platform::startRecordAudio(app->gameUser->room_id, app->gameUser->getMembers(), whileAlive(&scene, answered));
}

void letGo()
{
    Audio::resumeEffects();
    Audio::resumeMusic();
    Platform::stopRecord();
}

/// Ends the recording when the scene closes, since nothing would notice the finger's release then.
void watchEnd(ViewBase& scene)
{
    scene.add(std::make_unique<Node>(), 0, kHeldTag)->whenLeft([hold = touches_] {
        if (hold != touches_)
            return;
        ++touches_;
        letGo();
    });
}

void stopRecording(ViewBase& scene)
{
    letGo();
    if (scene.drawBg)
        scene.soundTime = Clock::monotonic();
    KW::remove(scene.drawBg);
}

} // namespace

void GlobalSoundClickHandle(TouchPhase phase)
{
    ViewBase* scene = AppBase::getRunningScene();
    if (!scene || phase == TouchPhase::Move)
        return;
    ++touches_;
    scene->removeChild(kHeldTag);
    const bool isTap = phase == TouchPhase::Release && scene->volumeAction.running();
    scene->volumeAction.stop();
    if (phase == TouchPhase::Press) {
        scene->volumeAction = delayCallBack(scene, kHold, [scene] { startRecording(*scene); });
        watchEnd(*scene);
    } else {
        stopRecording(*scene);
    }
    if (isTap)
        AlertView::toast(clientTexts.get("HOLD_TO_TALK"));
}

void letGoOfTalkButton()
{
    if (ViewBase* scene = AppBase::getRunningScene(); scene && scene->child(kHeldTag))
        GlobalSoundClickHandle(TouchPhase::Cancel);
}
