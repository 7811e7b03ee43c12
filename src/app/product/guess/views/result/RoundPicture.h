#pragma once

#include "app/product/guess/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/party/StageClock.h"

#include <optional>

namespace guess {

/// What shows after a turn: the drawing, its word, its drawer and the guessers.
class RoundPicture : public PopUpBaseMask {
public:
    /// `left`: the seconds until the next turn or, after the last one, the ranking. Unless the turn's end
    /// `isNews`, all parts are there at once.
    RoundPicture(const GameUser& room, double left, bool isNews, std::function<void()> giveFlower);

    /// Shows the word, if it is known: the server may send it later.
    void showWord();
    /// Shows whether anybody has guessed the word, and the drawer's points for this turn, or why there are none. The
    /// server may send the points later.
    void showPoints();
    Node& drawerFace() const { return *node_bg->find("player_node")->find("head_node"); }

protected:
    void onEnter() override;

private:
    bool isGuessed() const;
    void showDrawer();
    void showPicture();
    void showGuessers();
    void addGuesser(const PlayerInfo& player, float x);
    /// Lets the parts come one after the other. What a saved picture shows is there before anybody can save it.
    void come();
    void addButtons();
    /// Shares a picture of this view, or saves it.
    void keep(bool share);
    bool isResting(float seconds);

    const GameUser& room_;
    const double left_;
    const bool isNews_;
    const std::function<void()> giveFlower_;
    std::optional<StageClock> clock_;
    Node* layout_ = nullptr;
    bool isResting_ = false;
};

} // namespace guess
