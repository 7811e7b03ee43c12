#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/party/StageClock.h"

#include <optional>

namespace guess {

/// The picture when a turn is over, with its word, its drawer and its guessers. A tap beside the view closes it.
class RoundPicture : public PopUpBaseMask {
public:
    /// `left`: the seconds until the next turn.
    RoundPicture(const GameUser& room, double left, std::function<void()> giveFlower);

    /// Shows the word, if it is known: the server may send it later.
    void showWord();
    /// Shows what the picture has brought the drawer, or why it has brought nothing. The server may send the points
    /// later.
    void showPoints();

protected:
    void onEnter() override;

private:
    void showDrawer();
    void showPicture();
    void showGuessers();
    void addGuesser(const PlayerInfo& player, float x);
    void addButtons();
    /// Saves or shares this view as a picture, without its buttons and its clock.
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
