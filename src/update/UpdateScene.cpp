/*
 * Runs an update behind a splash and turns each piece of news from it into a status text, a
 * percentage or a timed next step. onEnter builds the splash and starts the first attempt; the
 * news then arrives in hear, which either schedules another attempt or leads to handOver. All
 * waits are actions of the scene. On a desktop the scene stays up at the end; elsewhere handOver
 * starts the application.
 */
#include "update/UpdateScene.h"

#include "app/Globals.h"
#include "app/Platform.h"
#include "app/StartUp.h"
#include "config/Config.h"
#include "engine/base/Clock.h"
#include "engine/scene/Stage.h"
#include "update/AssetUpdate.h"
#include "update/UpdateSplash.h"
#include "update/UpdateTexts.h"

#include <algorithm>
#include <utility>

namespace {

// Seconds until the next attempt, and the value from which the growing pause starts.
constexpr float kRetry = 3;
/// The most seconds between two attempts. An error on the server may last, and the player pays for each attempt.
constexpr float kLongestPause = 60;
constexpr float kNotice = 3;

class UpdateScene : public Scene {
public:
    UpdateScene() : Scene("update"), texts_(UpdateTexts::in(PLATFORM_LANGUAGE)) {}

private:
    void onEnter() override;
    void attempt();
    void attemptLater(float pause);
    void fail(float pause);
    void hear(AssetUpdate::News news, float percent);
    void show(float percent, const std::string& status);
    void tellDeveloper(const std::string& news);
    void handOver();
    void onBack();

    const UpdateTexts texts_;
    std::unique_ptr<AssetUpdate> update_;
    Ref<UpdateSplash> splash_;
    // The highest percentage so far. It outlives an attempt, so the next one doesn't set the bar
    // back to 0.
    float percent_ = 0;
    float pause_ = kRetry;
    // Lies far enough back that a first press counts as a single one, even while the clock is near
    // zero.
    double lastBack_ = -10;
    bool isOver_ = false;
};

// The splash has to be there before the attempt, because hear writes to it without a check.
void UpdateScene::onEnter()
{
    splash_ = add<UpdateSplash>(cur_gameId);
    show(0, texts_.UPDATE_GAME_INIT);
    listenKey([this](Key key) {
        if (key == Key::Back)
            onBack();
    });
    attempt();
}

void UpdateScene::show(float percent, const std::string& status)
{
    splash_->setPercent(percent);
    splash_->setStatus(status);
}

void UpdateScene::attempt()
{
    // The assignment destroys the update before this one. start() comes after it, so update_ is
    // already in place when news arrives.
    update_ =
        std::make_unique<AssetUpdate>(kShippedManifest, [this](auto news, float percent) { hear(news, percent); });
    update_->start();
}

// Goes through an action because hear runs inside a callback of the current update, and attempt
// destroys that update.
void UpdateScene::attemptLater(float pause)
{
    run(sequence(wait(pause), call([this] { attempt(); })));
}

void UpdateScene::fail(float pause)
{
    splash_->setStatus(texts_.UPDATE_INIT_FAILE);
    tellDeveloper("No update. The log says why.");
    attemptLater(pause);
}

void UpdateScene::hear(AssetUpdate::News news, float percent)
{
    using News = AssetUpdate::News;
    switch (news) {
    case News::NoLocalManifest:
        show(100, texts_.UPDATE_SERVER_ERROR);
        attemptLater(kRetry);
        break;
    case News::Progress:
        if (percent > 0)
            pause_ = kRetry;
        percent_ = std::max(percent_, percent); // never falls, even if a newer version has more to download
        show(percent_, texts_.UPDATE_INIT);
        break;
    // Waits the same 3 seconds each time and leaves pause_ as it is.
    case News::ManifestDownloadFailed: fail(kRetry); break;
    case News::ManifestParseFailed:
    // Waits for the current pause and stores the doubled one: 3, 6, 12, 24, 48 and then 60
    // seconds, until progress above 0 sets it back to 3.
    case News::UpdateFailed: fail(std::exchange(pause_, std::min(2 * pause_, kLongestPause))); break;
    case News::CannotStore:
        splash_->setStatus(texts_.UPDATE_NOT_SAVED);
        run(sequence(wait(kNotice), call([this] { handOver(); }))); // the client starts with its old files
        break;
    case News::AlreadyUpToDate:
    case News::Finished:
        show(100, texts_.UPDATE_INIT_FINISH);
        run(sequence(wait(0.1f), call([this] { handOver(); })));
        break;
    }
}

/// Shows news in the desktop build, where developers try the update.
void UpdateScene::tellDeveloper(const std::string& news)
{
    if (Platform::isDesktop())
        splash_->setStatus(news + "\nTo play, start ./play.");
}

void UpdateScene::handOver()
{
    splash_->releasePictures();
    tellDeveloper(texts_.UPDATE_INIT_FINISH);
    if (Platform::isDesktop())
        return;
    // Set before the application starts, so that Back no longer ends the stage from here on.
    isOver_ = true;
    startApplication();
}

void UpdateScene::onBack()
{
    if (isOver_)
        return;
    const double now = Clock::monotonic();
    // Stores this press and compares it with the one before. Presses at 5.0 and 5.8 end the stage;
    // after 5.0 and 6.5 a third at 7.2 does, as it counts from the second.
    if (now - std::exchange(lastBack_, now) <= 1)
        Stage::get().end();
    else
        splash_->showTip(texts_.UPDATE_EXIT);
}

} // namespace

void showUpdateScene()
{
    Stage::get().show(std::make_unique<UpdateScene>());
}
