#pragma once

#include "app/product/yahtzee/model/Season.h"
#include "app/product/yahtzee/views/hall/ModeLayer.h"
#include "app/product/yahtzee/views/pve/RoadPlayer.h"

#include <optional>

namespace yahtzee {

/// The season's road to the princess. It climbs through seven pages, each with a prize, and shows how far friends have
/// come.
class YahtzeeLayerAchievement : public ModeLayer {
public:
    /// The view climbs from the beginning of the road to `step`, counted from 0. The tutorial has a goal of its own.
    explicit YahtzeeLayerAchievement(std::optional<size_t> step = {}) : first_(step) {}

    void setPlayers(std::vector<RoadPlayer> players);

protected:
    void onEnter() override;
    void onExit() override;

private:
    void addPages();
    void buildPagesNear(int page);
    std::unique_ptr<Node> makePage(int page) const;
    void climb();
    size_t step() const;

    void showStep();
    void showGift() const;
    void showPhotos() const;
    void showFriends();
    bool isOnPage(const RoadPlayer& player) const;
    void makeNoise(int second);

    void askForFriends();
    void openGift();
    void goOn() const;

    const std::optional<size_t> first_;
    std::vector<RoadPlayer> players_;
    int shownPage_ = -1;
    int seconds_ = 0;
    int rings_ = 0; // how often the telephone has rung since its page shows
};

} // namespace yahtzee
