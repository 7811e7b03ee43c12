#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/GuideController.h"
#include "packages/mvc/ViewBase.h"

#include <functional>
#include <map>

/// Base of the halls. A player chooses there what he plays; but not everybody has come for that. This class knows the
/// other ways in: the match that he has not finished, the table that his launch names, a battle to which friends have
/// invited him, and what a link of the host opens.
///
/// A hall fills in what it does for them, builds its screen in onEnter, and then asks where the player is bound:
///
///     if (sendOn() == Bound::Match) return;
///
/// Its screen is made of the views in this folder: HallHeader, the carousel, the popups.
class HallScene : public ViewBase, public LayoutParts {
public:
    // ---- News from outside: see ViewBase

    void qelGlobalfunctionOnPause() override;
    void qelGlobalfunctionOnResume() override;
    void qelGlobalOnNetworkStateChanged(int state) override;

    void onChargeClickHandle() override;
    void onNotEnoughCoinsHandle() override;
    void onConnectionGivenUp() override;

protected:
    /// `showsWait`: the room in which he waits for others has its view here. Else he has left it.
    HallScene(std::string name, GameEntryArgs args, bool showsWait = false);

    enum class Bound {
        Hall,
        Table, // of a friend, if he is let in
        Match, // at once: this scene is about to go
    };
    virtual Bound sendOn();

    // ---- What a game fills in

    /// To a friend's table. Who cannot afford it hears so from onNotEnoughCoinsHandle.
    virtual void joinRoom(long long roomId);
    /// The player wants to invite friends to a battle. The launch record says so until he has.
    virtual void openBattle() {}
    /// What the host's links open, by their numbers.
    virtual std::map<int, std::function<void()>> links() { return {}; }
    /// Links wait until the player knows his way about.
    virtual bool mayFollowLinks() const { return !GuideController::isLearning(); }

    /// The room in which he waits for others stays connected while he is away, and nothing is asked when he is back.
    virtual bool keepsLine() const { return false; }
    /// A notice covers the hall while there is no network.
    virtual bool needsNetwork() const { return false; }

    // ---- What it has for that

    /// Reads the account anew, unless the login has just brought it, and tells the player what there is to tell.
    void refreshAccount();
    /// Shows something now, and anew after each of these events.
    void follow(std::initializer_list<const char*> events, const std::function<void()>& show);
    /// Waits until the scene has been seen.
    void joinSoon(std::function<void()> join);
    /// A bar of the layout that is as wide as the screen keeps its shape on a narrow one.
    static void fitBar(Node& bar);

    /// Once for each new level. False when there is none.
    bool celebrateLevel();

    const GameEntryArgs args_;

private:
    void tellNews();
    void followBattle();
    bool followLink();

    const int gameId_;
    /// To a friend's table, once the hall has been seen.
    ActionRun settingOut_;
};
