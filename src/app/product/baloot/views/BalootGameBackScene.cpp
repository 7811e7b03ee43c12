#include "app/product/baloot/views/BalootGameBackScene.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/models/UserData.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace baloot {

namespace {

class RecordedRoom : public GameUser {
public:
    using GameUser::GameUser;

    void resync() override {}
};

/// The room in which the record was made: only the player himself has been told his cards.
GameEntryArgs openRoom(GameEntryArgs args)
{
    app->gameUser =
        std::make_shared<RecordedRoom>(app->userData->playerId, app->userData->aid, app->userData->sessionId);
    app->gameUser->isMatch = true;
    return args;
}

} // namespace

BalootGameBackScene::BalootGameBackScene(const GameEntryArgs& args)
    : BalootRaceGameScene(openRoom(args)), log_(toList(decodedJson(Preferences::text("b"))))
{
}

void BalootGameBackScene::begin()
{
    constexpr float kBetween = 2;
    const Size screen = Stage::get().size();
    progress_ = add(std::make_unique<Label>("1/100", 30), 1000);
    progress_->setPosition(screen.width - 60, screen.height - 150);
    addClickEventListenerBaloot(progress_, [this] {
        paused_ = !paused_;
        room().queue.setPaused(paused_);
    });
    tick_ = every(kBetween, [this] { playNext(); });
}

void BalootGameBackScene::playNext()
{
    if (paused_)
        return;
    if (played_ == log_.size())
        return tick_.stop();
    progress_->setText(std::to_string(played_) + "/" + std::to_string(log_.size()));
    const json& entry = log_[played_++];
    if (toInteger(entry, 0) == 1)
        room().dataDispatch(int(toInteger(entry, 1)), fieldOf(entry, 2));
}

REGISTER_VIEW("app.product.baloot.views.BalootGameBackScene", BalootGameBackScene);

} // namespace baloot
