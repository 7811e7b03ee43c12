#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

namespace guess {

/// How a game has ended: ranks, points, and gold won or lost.
class Settlement : public PopUpBaseMask {
public:
    /// `untilNext` returns the seconds until the next game begins, or 0 if that is not known.
    Settlement(const GameUser& room, const Ranking& ranking, std::function<double()> untilNext);

    void onBack() override { remove(); }

protected:
    void onEnter() override;

private:
    struct Row {
        int place;
        std::string points; // "" when the room does not know the points
        RankRow result;
        std::string name;
        std::string icon;
        int sex;
        bool isMine;
    };
    void showWinners(Node& place);
    std::unique_ptr<Node> makeRow(const Row& row, float width) const;

    std::vector<Row> rows_;
    const GameUser& room_;
    const std::function<double()> untilNext_;
    bool hasEnded_ = false; // true once this game is over in the room, even if the next one has begun
};

} // namespace guess
