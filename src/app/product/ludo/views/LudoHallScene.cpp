#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace ludo {

/// The hall has not been built yet. This one leads who comes back to a match into it, opens the match on one device
/// that the client was started with, and sends everybody else to the login.
class LudoHallScene : public ViewBase {
public:
    explicit LudoHallScene(const GameEntryArgs& args) : ViewBase("LudoHallScene"), args_(args) {}

protected:
    void onEnter() override
    {
        const Size screen = Stage::get().size();
        auto* back = add<Sprite>("ludo/match_bg.png");
        back->setPosition(screen.width / 2, screen.height / 2);
        if (args_.etype == "ludo")
            return app->enterMatch(GAME_LUDO_ID, args_);
        if (!args_.get<OfflineEntry>().room.empty())
            return passAndPlay();
        AlertView::show(
            {"", "The hall of Ludo has not been built yet. Log in for another match.", [] { app->enterLoginScene(); }},
            AlertView::Message);
    }

private:
    /// A match that was put away comes first.
    void passAndPlay()
    {
        const long long playerId = app->userData->playerId;
        const std::string match = GameUserOffline::getSaved(playerId);
        if (match.empty())
            return HttpRpcCode::rpcJoinOfflineRoom(args_);
        GameEntryArgs saved = args_;
        saved.own = OfflineEntry{match};
        add<PopUpLudoAlert>("SavedGame")->setClickHandle([this, playerId, saved](int answer) {
            if (!answer)
                GameUserOffline::forgetSaved(playerId);
            HttpRpcCode::rpcJoinOfflineRoom(answer ? saved : args_);
        });
    }

    const GameEntryArgs args_;
};

REGISTER_VIEW("app.product.ludo.views.LudoHallScene", LudoHallScene);

} // namespace ludo
