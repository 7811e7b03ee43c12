#include "update/UpdateScene.h"

#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "engine/base/Clock.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "update/AssetUpdate.h"
#include "update/UpdateTexts.h"

namespace {

constexpr float kRetry = 3;

/// The progress bar of a game: its pictures and where the fill lies in the frame.
struct BarStyle {
    std::string frame, fill;
    Rect middle; // none: the frame keeps its own size
    Size size;
    float height; // of the frame on the screen, as a share
    float fillX, fillTop;
};

BarStyle barOf(int gameId)
{
    switch (gameId) {
    case GAME_BALOOT_ID:
        return {"res/update/baloot_update_bg_bottom.png",
                "res/update/baloot_update_bg_inner.png",
                {265, 26, 1, 1},
                {531, 52},
                0.12f,
                4,
                1};
    case GAME_SPY_ID:
        return {"res/update/spy_update_bg_bottom.png", "res/update/spy_update_bg_inner.png", {}, {}, 0.2f, 13, -13};
    default:
        return {"res/update/game_update_pro_bg.png",
                "res/update/game_update_pro.png",
                {28, 28, 1, 1},
                {655, 77},
                0.12f,
                15,
                -8};
    }
}

std::string art(const char* part)
{
    return "res/update/game" + std::to_string(cur_gameId) + "_update_" + part + ".png";
}

class UpdateScene : public Scene {
public:
    UpdateScene() : Scene("update"), texts_(UpdateTexts::in(PLATFORM_LANGUAGE)) {}

private:
    void onEnter() override;
    void addArt();
    void addProgress();
    void attempt();
    void attemptLater();
    void hear(const AssetUpdate::Report& report);
    void show(float percent, const std::string& status);
    void handOver();
    void onBack();
    void showExitTip();

    const UpdateTexts texts_;
    const Size screen_ = Stage::get().size();
    std::unique_ptr<AssetUpdate> update_;
    Ref<Progress> bar_;
    Ref<Label> percent_;
    Ref<Label> status_;
    Ref<NineSlice> exitTip_;
    double lastBack_ = -10;
};

void UpdateScene::onEnter()
{
    addArt();
    addProgress();
    listenKey([this](Key key) {
        if (key == Key::Back)
            onBack();
    });
    attempt();
}

void UpdateScene::addArt()
{
    const bool spy = cur_gameId == GAME_SPY_ID;
    auto* background = add<NineSlice>(art("bg"));
    background->setSize(screen_);
    background->setPosition(screen_.width / 2, screen_.height / 2);

    auto* title = add(std::make_unique<Sprite>(art("title")), 1);
    title->setPosition(screen_.width / 2, screen_.height * (spy ? 0.35f : 0.6f));
    auto* logo = add<Sprite>(art("logo"));
    logo->setPosition(screen_.width / 2, screen_.height * (spy ? 1 : 0.3f));
    if (spy)
        logo->setAnchor({0.5f, 1});
}

void UpdateScene::addProgress()
{
    const bool spy = cur_gameId == GAME_SPY_ID;
    const BarStyle style = barOf(cur_gameId);
    auto* frame = add<NineSlice>(style.frame, style.middle);
    if (style.size.width > 0)
        frame->setSize(style.size);
    frame->setPosition(screen_.width / 2, screen_.height * style.height);
    const Size size = frame->size();

    bar_ = frame->add<Progress>(style.fill, Progress::Kind::FromLeft);
    bar_->setAnchor({0, 1});
    bar_->setPosition(style.fillX, size.height + style.fillTop);

    percent_ = frame->add<Label>("0%", 30, "fonts/bold.ttf");
    percent_->setOutline(Color::black(), 1);
    percent_->setPosition(size.width / 2, size.height * (spy ? 0.5f : 0.68f));

    status_ = add<Label>(texts_.UPDATE_GAME_INIT, 30);
    status_->setBox({screen_.width, 0});
    status_->setColor({66, 30, 83});
    status_->setPosition(screen_.width / 2, screen_.height * (spy ? 0.15f : 0.08f));
}

void UpdateScene::show(float percent, const std::string& status)
{
    bar_->setPercent(percent);
    percent_->setText(std::to_string(int(percent)) + "%");
    status_->setText(status);
}

void UpdateScene::attempt()
{
    update_ = std::make_unique<AssetUpdate>("res/project.manifest", [this](const auto& report) { hear(report); });
    if (!update_->localManifestLoaded()) {
        show(100, texts_.UPDATE_SERVER_ERROR);
        attemptLater();
        return;
    }
    update_->start();
}

void UpdateScene::attemptLater()
{
    run(sequence(wait(kRetry), call([this] { attempt(); })));
}

void UpdateScene::hear(const AssetUpdate::Report& report)
{
    using News = AssetUpdate::News;
    switch (report.news) {
    case News::NoLocalManifest: status_->setText(texts_.UPDATE_SERVER_ERROR); break;
    case News::Progress:
        if (report.asset != AssetUpdate::kVersionId && report.asset != AssetUpdate::kManifestId)
            show(report.percent, texts_.UPDATE_INIT);
        status_->setText(texts_.UPDATE_INIT);
        break;
    case News::ManifestDownloadFailed:
    case News::ManifestParseFailed:
        status_->setText(texts_.UPDATE_INIT_FAILE);
        attemptLater();
        break;
    case News::AssetFailed: break;
    case News::UpdateFailed: update_->downloadFailed(); break;
    case News::AlreadyUpToDate:
    case News::Finished:
        show(100, texts_.UPDATE_INIT_FINISH);
        run(sequence(wait(0.1f), call([this] { handOver(); })));
        break;
    }
}

void UpdateScene::handOver()
{
    for (const std::string& picture :
         {art("bg"), std::string("res/update/game_update_pro_bg.png"), std::string("res/update/game_update_pro.png")})
        Pictures::releaseFile(picture);
    // The desktop build is for development: there the update can be tried, and the client is started without it.
    if (Platform::name() == "windows")
        return;
    app = std::make_unique<MyApp>();
    app->run();
}

void UpdateScene::onBack()
{
    const double now = Clock::monotonic();
    if (now - std::exchange(lastBack_, now) <= 1)
        Stage::get().end();
    else
        showExitTip();
}

void UpdateScene::showExitTip()
{
    constexpr float kPadding = 20;
    if (exitTip_) {
        exitTip_->stopActions();
    } else {
        exitTip_ = add<NineSlice>("res/update/game_update_tip_bg.png", Rect{11, 12, 1, 1});
        exitTip_->setCascadesOpacity(true);
        auto* text = exitTip_->add<Label>(texts_.UPDATE_EXIT, 20);
        exitTip_->setSize({text->size().width + kPadding, 60});
        text->setPosition(exitTip_->size().width / 2, 30);
        exitTip_->setPosition(screen_.width / 2, screen_.height * 0.13f);
        exitTip_->run(moveBy(0.2f, {0, 50}));
    }
    exitTip_->setOpacity(255);
    exitTip_->run(sequence(wait(2), fadeOut(0.2f), removeSelf()));
}

} // namespace

void showUpdateScene()
{
    Stage::get().show(std::make_unique<UpdateScene>());
}
