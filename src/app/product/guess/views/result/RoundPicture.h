#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/party/StageClock.h"

#include <optional>

namespace guess {

/// What shows after a turn: the drawing, its word, its drawer and the guessers.
class RoundPicture : public PopUpBaseMask {
public:
    /// `left`: the seconds until the next turn or, after the last one, the ranking.
    RoundPicture(const GameUser& room, double left, std::function<void()> giveFlower);

    /// Shows the word, if it is known: the server may send it later.
    void showWord();
    /// Shows the drawer's points for this turn, or why there are none. The server may send the points later.
    void showPoints();

protected:
    void onEnter() override;

private:
    void showDrawer();
    void showPicture();
    void showGuessers();
    void addGuesser(const PlayerInfo& player, float x);
    void addButtons();
    /// Shares a picture of this view, or saves it.
    void keep(bool share);
    bool isResting(float seconds);

    const GameUser& room_;
    const double left_;
    const std::function<void()> giveFlower_;
    std::optional<StageClock> clock_;
    Node* layout_ = nullptr;
    bool isResting_ = false;
};

} // namespace guess
