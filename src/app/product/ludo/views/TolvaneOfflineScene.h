#pragma once

#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/TolvaneGameScene.h"

namespace ludo {

/// Two to four people play Ludo on one device and take turns on it. There is no server: the room answers what the seats
/// ask for, and all is played as in an online match.
class TolvaneOfflineScene : public TolvaneGameScene {
public:
    /// OfflineEntry says who plays; the room is a new GameUserOffline.
    explicit TolvaneOfflineScene(const GameEntryArgs& args);

    bool isOnline() const override { return false; }
    /// Out of the lesson nothing leads but the way out of the client.
    bool onEndToQelFunc() override
    {
        if (!isGuide_)
            onMenuItemClick("exit");
        return !isGuide_;
    }
    void qelGlobalfunctionOnPause() override;

protected:
    void onEnter() override;
    void begin() override;
    bool isSeatUsed(int viewSeat) const override;
    std::unique_ptr<PlayerNode> makeSeat(Node& target, int viewSeat) override;
    void showDeparture(const PlayerLeft& departure) override;
    void askWhetherToLeave() override;

private:
    GameUserOffline& match() const;
    void showTip();

    const bool isGuide_;
};

} // namespace ludo
