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
/// that the client was started with, and finds a table for everybody else.
class LudoHallScene : public ViewBase {
public:
    explicit LudoHallScene(const GameEntryArgs& args) : ViewBase("LudoHallScene"), args_(args) {}

protected:
    void onEnter() override
    {
        const Size screen = Stage::get().size();
        auto* back = add<Sprite>("ludo/match_bg.png");
        back->setPosition(screen.width / 2, screen.height / 2);
        back->setSize(screen);
        if (!args_.get<OfflineEntry>().room.empty())
            return passAndPlay();
        offerMatch();
        if (args_.etype == "ludo")
            app->enterMatch(GAME_LUDO_ID, args_);
        else if (args_.roomId)
            HttpRpcCode::rpcJoinPrivateRoom(args_.roomId);
        else if (args_.isLogin)
            play();
    }

private:
    static constexpr long long kNobody = 888888; // there was no server to log in to

    /// Waits below all that follows, for whoever comes back and for whom there was no way in.
    void offerMatch()
    {
        AlertView::Args offer{"LUDO", "Play a match?"};
        offer.callback = [this] {
            offerMatch();
            play();
        };
        offer.cancelCallback = [] { app->enterLoginScene(); };
        offer.callback_ttf = "PLAY";
        offer.cancelCallback_ttf = "LOG OUT";
        AlertView::show(offer, AlertView::CustomQuestion, 200);
    }

    void play()
    {
        constexpr int kAnte = 100;
        if (app->userData->playerId == kNobody)
            passAndPlay();
        else
            HttpRpcCode::rpcJoinRoom(FourPlayers, kAnte, Classic, false);
    }

    /// A match that was put away comes first.
    void passAndPlay()
    {
        AlertView::clear();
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
