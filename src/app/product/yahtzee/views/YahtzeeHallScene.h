#pragma once

#include "app/product/yahtzee/model/RoomKind.h"
#include "app/utils/views/lobby/HallScene.h"

#include <array>

class RotateChooseView;

namespace yahtzee {

class ModeLayer;
class PetStage;
class YahtzeeGuide;

/// The dice game's hall: an island with a pet, the three ways to play, and buttons for all else.
class YahtzeeHallScene : public HallScene {
public:
    explicit YahtzeeHallScene(const GameEntryArgs& args);

    /// Opens the screen for a way to play, unless one is open already.
    void openMode(Hall mode, bool slides = false);

    void onConnectionGivenUp() override;
    void qelGlobalOnNetworkStateChanged(int state) override;

protected:
    void onEnter() override;

    void joinRoom(long long roomId) override;
    void openBattle() override;
    bool needsNetwork() const override;
    std::map<int, std::function<void()>> links() override;

private:
    void addScenery();
    void addFish(Vec2 place, float scale, float seconds, int z) const;
    void connectButtons();
    void followAccount();
    void showTexts() const;

    std::array<Hall, 3> modes() const;
    void addModes();
    void goOnWithAccount();
    void teach();
    void teachOnceStaying();
    void reopenMode();
    void openCampaign(int stage, bool slides);
    void openCards();
    void show(std::unique_ptr<ModeLayer> layer, bool slides);

    void foldMenu();
    void showSigns() const;
    void tellLevel();
    void explainLevel() const;
    void remindOfSeason() const;

    YahtzeeGuide& guide_;
    PetStage* pets_ = nullptr;
    RotateChooseView* chooser_ = nullptr;
    /// The screen that is open for one of the ways to play, or null.
    Ref<Node> mode_;
    bool isFolded_ = false;
    bool stays_ = false;     // the player is not on the way to a table or a match
    bool hasChosen_ = false; // the player has opened something
    bool isOffline_ = false;
    Timer lessonTimer_;
};

} // namespace yahtzee
