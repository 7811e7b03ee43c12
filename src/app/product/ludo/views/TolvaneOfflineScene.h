#pragma once

#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/TolvaneGameScene.h"

namespace ludo {

/// A match on one device. There is no server: the room itself answers what the seats ask for.
class TolvaneOfflineScene : public TolvaneGameScene {
public:
    /// `args` has an OfflineEntry, which describes the match. `app->gameUser` must be a new GameUserOffline.
    explicit TolvaneOfflineScene(const GameEntryArgs& args);

    bool isOnline() const override { return false; }
    bool onEndToQelFunc() override
    {
        onMenuItemClick("exit");
        return true;
    }
    void qelGlobalfunctionOnPause() override;

protected:
    void onEnter() override;
    void begin() override;
    bool isSeatUsed(int viewSeat) const override;
    std::unique_ptr<PlayerNode> makeSeat(Node& target, int viewSeat) override;
    void showDeparture(const PlayerLeft& departure) override;
    /// Asks whether to go back to the hall. The match is saved then; the tutorial's is not, but the hall offers it
    /// again.
    void askWhetherToLeave() override;

private:
    GameUserOffline& match() const;
    void askWhetherToLeaveLesson();
    void showTip();

    const bool isGuide_;
};

} // namespace ludo
