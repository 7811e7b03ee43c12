#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/party/StageClock.h"

#include <optional>

namespace guess {

/// The picture when the turn is over, with its word, who has drawn it and who has guessed it. A tap beside it closes
/// it.
class RoundPicture : public PopUpBaseMask {
public:
    /// `left` is how many seconds the next turn is away.
    RoundPicture(const GameUser& room, double left, std::function<void()> giveFlower);

    /// As far as it is known: the server may tell it later.
    void showWord();
    /// What the picture has brought the drawer, or why it has brought nothing. It may come later, too.
    void showPoints();

protected:
    void onEnter() override;

private:
    void showDrawer();
    void showPicture();
    void showGuessers();
    void addGuesser(const PlayerInfo& player, float x);
    void addButtons();
    /// Without what belongs to the match alone.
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
