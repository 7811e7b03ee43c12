#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/guide/GuideController.h"
#include "packages/mvc/ViewBase.h"

#include <functional>
#include <map>

/// Base of the halls, where players choose what to play. Some players have come for something else. This class leads
/// them on: to an unfinished match, to the table for which the client was opened, to a battle with friends, or to what
/// a link of the host app opens.
///
/// A game's hall defines the functions for what it offers, builds its screen in onEnter, and then asks where the player
/// is going:
///
///     if (sendOn() == Bound::Match) return;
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
    /// `showsWait`: this hall shows the room in which the player waits for others. If it does not, the player leaves
    /// that room, unless `args` lead back there.
    HallScene(std::string name, GameEntryArgs args, bool showsWait = false);

    enum class Bound {
        Hall,
        Table, // to friends or to another game; if that fails, the player stays in this hall
        Match, // to a match, which takes the place of this scene
    };
    virtual Bound sendOn();

    // ---- For subclasses to define

    /// Leads to a friend's table. Calls onNotEnoughCoinsHandle if the player cannot afford it.
    virtual void joinRoom(long long roomId);
    /// Lets the player open a table for a battle, and invite friends to it.
    virtual void openBattle() {}
    /// What the links of the host app open. Key: the number of the link.
    virtual std::map<int, std::function<void()>> links() { return {}; }
    virtual bool mayFollowLinks() const { return !GuideController::isLearning(); }

    /// Whether the room in which the player waits stays connected in the background.
    virtual bool keepsLine() const { return false; }
    /// Whether a notice covers the hall while there is no network.
    virtual bool needsNetwork() const { return false; }

    // ---- For subclasses to call

    /// Reads the account anew, unless the login has just brought it. From now on, tells the player how last week's
    /// league has ended, and if they come back from a table, also that they have reached a new level.
    void refreshAccount();
    /// Calls `show` now, and again after each of these events.
    void showOn(std::initializer_list<const char*> events, const std::function<void()>& show);
    void joinSoon(std::function<void()> join);
    static void fitBar(Node& bar);

    /// Celebrates a new level, once. Returns false if there is none.
    bool celebrateLevel();

    const GameEntryArgs args_;

private:
    void doubtNotice();
    void tellNews();
    void followBattle();
    bool followLink();

    const int gameId_;
    ActionRun settingOut_;
};
