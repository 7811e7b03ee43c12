#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace baloot {

class Standings : public LobbyPopup {
public:
    explicit Standings(const GameUser& room, std::function<void()> onClosed = nullptr)
        : room_(room), onClosed_(std::move(onClosed))
    {
    }

    /// Shows a waiting sign until showRows() is called.
    void await();
    void showRows();
    void announceEnd() const;

protected:
    void onEnter() override;
    void onCross() override;

private:
    void showPrizes();
    std::unique_ptr<Node> makeRow(const RankingRow& player) const;
    void choose(bool prizes);

    const GameUser& room_;
    const std::function<void()> onClosed_;
    Ref<Node> wait_, ownRow_;
};

} // namespace baloot
