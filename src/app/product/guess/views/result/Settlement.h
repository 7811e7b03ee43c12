#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

namespace guess {

/// How a game has ended: everybody's place, and the gold that he has won or lost.
class Settlement : public PopUpBaseMask {
public:
    /// The players may have gone when it shows, so it notes them now.
    Settlement(const GameUser& room, const Ranking& ranking);

protected:
    void onEnter() override;

private:
    struct Row {
        int place;
        RankRow result;
        std::string name;
        std::string icon;
        int sex;
        bool isMine;
    };
    void showWinners(Node& place);
    std::unique_ptr<Node> makeRow(const Row& row, float width) const;

    std::vector<Row> rows_;
};

} // namespace guess
