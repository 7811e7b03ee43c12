#pragma once

#include "app/product/ludo/model/GameUserOffline.h"
#include "app/product/ludo/views/TolvaneGameScene.h"

namespace ludo {

/// Two to four people play Ludo on one device and take turns on it. There is no server: this scene answers what the
/// seats ask for, with the help of the referee, and the rest is played as in an online match.
///
/// The referee is always as far as things are decided, while the queue still shows how they came about. So moves that
/// nobody has to choose are made at once, and wait in the queue.
class TolvaneOfflineScene : public TolvaneGameScene {
public:
    /// OfflineEntry says who plays; the room is a new GameUserOffline.
    explicit TolvaneOfflineScene(const GameEntryArgs& args);

    bool isOnline() const override { return false; }
    bool checkCurStep(const PlayerInfo&, const MoveRow&) override { return true; }
    void qelGlobalfunctionOnPause() override;

protected:
    void onEnter() override;
    void loadComplete() override;
    bool isSeatUsed(int viewSeat) const override;
    std::unique_ptr<PlayerNode> makeSeat(Node& target, int viewSeat) override;
    void ask(const PlayerNode& seat, int command, const json& data) override;
    void showDeparture(const PlayerLeft& departure, Done done) override;
    void onMenuItemClickExit() override;

private:
    GameUserOffline& match() const;
    Referee& referee() const { return *match().referee; }
    void showTip();

    void roll(long long playerId);
    int throwDice();
    void move(const Move& move);
    void remove(long long playerId);

    std::optional<Move> getOnlyMove(bool takesAnyValue) const;
    void tellTurn();
    void pause(float seconds);
    void finish(Result::Local end);
    ResultRow getRow(const Referee::Player& player, Result::Local end) const;

    const bool isGuide_;
    const double gameTime_;
    size_t rolls_ = 0;
};

} // namespace ludo
