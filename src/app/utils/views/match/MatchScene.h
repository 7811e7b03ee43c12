#pragma once

#include "app/MyApp.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/seats/Seat.h"
#include "app/utils/views/match/RoomEntry.h"

/// Base of the scenes in which a match is played. A game derives its scene from MatchOf, with its own room. The room's
/// model takes in the server's messages one after the other (see BaseUser), and the scene plays them:
///
///     room_->listen<ludo::MoveResult>(*this, [this](const ludo::MoveResult& moves, EventQueue::Done done) { ... });
///
/// A scene can also show the room as it is now, without playing what has happened: showRoom() reads everything from the
/// model. It runs when the scene opens with players in the room, and a game calls it when the server has sent the
/// room's state again.
///
/// **Getting back in step.** When the line was lost, the program was away, or client and server do not agree, the room
/// connects anew and logs in once more. What has not been played yet is dropped, and the server sends the room's state.
/// Until the player takes part again, the room's `isReconnection` is set: views then put things where they belong,
/// without moving them there and without a sound.
class MatchScene : public ViewBase, public LayoutParts {
public:
    virtual BaseUser& room() const = 0;
    bool isMatch() const override { return true; }
    /// Leaves the room, and follows `Call::current` once the player has read any last result.
    void leaveForCall();
    /// Closes the view that shows how the last game has ended, if it lies over the room.
    void closeResult();
    /// Whether a match is over, but the player still watches its last moves, or has had no time to read the result.
    bool isResultNew() const;

    // ---- News from outside: see ViewBase

    void onClientErrorHandle() override { room().resync("something has failed"); }
    void qelGlobalfunctionOnPause() override;
    void qelGlobalfunctionOnResume() override { room().resync("the client was away"); }
    void qelGlobalOnNetworkStateChanged(int state) override;
    void onConnectionGivenUp() override { leadOut(); }
    /// By default, the back key does nothing: a match has its own way out.
    bool onEndToQelFunc() override { return true; }

    // ---- The store, and notices that money is missing

    void onChargeClickHandle() override;
    void onNotEnoughCoinsHandle() override;
    void onNotEnoughDiamondsHandle(bool gift) override;

protected:
    MatchScene(const GameEntryArgs& args, std::string name);

    // ---- For subclasses to define

    virtual void showRoom() = 0;
    /// Stops what moves, and lets nobody act. Called when the room is out of step with the server, or the program
    /// leaves the screen.
    virtual void halt() {}
    virtual void leadOut() { enterHall(); }
    /// Called when the line is back, but there is no room to log in to.
    virtual void onNoLogin() { leadOut(); }
    /// Whether the match is over, or the player has no seat in it any more. Then the scene must not log in again: that
    /// could seat them anew.
    virtual bool isOut() const { return room().getProgress() == BaseUser::Progress::Gone; }
    /// Tells the player that the server no longer lets them in, and leads them out of the room.
    virtual void tellRefusal(int status);
    virtual RoomEntry::Refusal refusalBack() const { return entry_->refusalBack; }
    /// Tells the hall, to which the player is about to go, what it has to know of this match.
    virtual void tellHall(GameEntryArgs& args) {}
    /// The view that shows how a game has ended, while it lies over the room; else null.
    virtual Node* shownResult() const { return nullptr; }
    virtual int storePage() const;

    // ---- For subclasses to call

    /// Takes over the line on which the room's entry has logged in, and all messages that have come since. Call it as
    /// soon as the scene can play them.
    void joinRoom();
    /// What the player wants. `Leave`: to go out of a waiting room, or to stop looking on. If the match begins first,
    /// the player stays. `GiveUp`: to leave a running match; ask first if the player would lose the stake.
    using Wish = Seat::Wish;
    static constexpr Wish Leave = Seat::Leave, GiveUp = Seat::GiveUp;
    /// Leaves the room, and leads the player out when the server has answered or some seconds have passed; at once if
    /// no answer can come. A farewell that has not arrived by then is still sent: see Seats.
    void leave(Wish wish);
    /// Prepares a question about leaving: YES is red where it costs the match. Once YES would change nothing, the
    /// question disappears: the match is over, or has begun while the player only wanted to leave a waiting room.
    void prepareLeaveQuestion(Node& question, Wish wish);
    bool isLeaving() const;
    /// Closes the line and leads to the hall, since the server has said that the player has left or was removed
    /// (`wasRemoved`). If the match has its result by then, the player stays to read it.
    void goOut(bool wasRemoved = false);
    /// Calls `goOn` once the player has read how the last game has ended, or at once if no result shows.
    void onceRead(std::function<void()> goOn);
    void enterHall(bool wasRemoved = false);
    /// Closes the line, unless `Seats` still needs it.
    void onExit() override;

    const GameEntryArgs args_;

private:
    void logIn();
    void checkLoginState(const json& data);
    void explainRefusal(int status);
    void heedSilence();
    void doubtNotice();

    const std::shared_ptr<const RoomEntry> entry_;
    Ref<Node> refusal_;
};

/// Base of a game's match scene. Its room is `app->gameUser`, which must be one of this game.
template <class Room> class MatchOf : public MatchScene {
public:
    Room& room() const override { return *room_; }

protected:
    MatchOf(const GameEntryArgs& args, std::string name)
        : MatchScene(args, std::move(name)), room_(std::dynamic_pointer_cast<Room>(app->gameUser))
    {
    }

    const std::shared_ptr<Room> room_;
};
