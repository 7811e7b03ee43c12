#pragma once

#include "app/MyApp.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/seats/Seat.h"
#include "app/utils/views/match/RoomEntry.h"

/// Base of the scenes in which a match is played: of a MatchOf the game's own room. The room's model hears the server
/// and hands on one message after the other (see BaseUser); the scene plays them:
///
///     room_->listen<ludo::MoveResult>(*this, [this](const ludo::MoveResult& moves, EventQueue::Done done) { ... });
///
/// What a scene shows, it can also show without having played how it came about: showRoom() reads all of it from the
/// model. It runs when the scene finds players in the room, and a game calls it when the server has told the room anew.
///
/// **Getting back in step.** When the line was lost, the program was away, or somebody notices that client and server
/// do not agree, the room connects anew and logs in once more. What had not been played yet is dropped, and the server
/// tells how things stand. Until the player takes part again, the room's `isReconnection` is set: views then put things
/// where they belong, and make no noise about it.
class MatchScene : public ViewBase, public LayoutParts {
public:
    virtual BaseUser& room() const = 0;
    bool isMatch() const override { return true; }
    /// Where nothing has begun. The way out leads him on, once the server has let him go: a login would name this room
    /// before. How the last game has ended he reads first.
    void leaveForCall();

    // ---- News from outside: see ViewBase

    void onClientErrorHandle() override { room().resync("something has failed"); }
    void qelGlobalfunctionOnPause() override;
    void qelGlobalfunctionOnResume() override { room().resync("the client was away"); }
    void qelGlobalOnNetworkStateChanged(int state) override;
    void onConnectionGivenUp() override { leadOut(); }
    /// The back key does nothing here: a match has its own way out.
    bool onEndToQelFunc() override { return true; }

    // ---- Money: where there is some, over everything else

    void onChargeClickHandle() override;
    void onNotEnoughCoinsHandle() override;
    void onNotEnoughDiamondsHandle(bool gift) override;

protected:
    MatchScene(const GameEntryArgs& args, std::string name);

    // ---- What a game fills in

    /// Everything in the room, as the model has it.
    virtual void showRoom() = 0;
    /// Out of step: stop what moves, and let nobody act.
    virtual void halt() {}
    /// The player cannot go on here, or has left.
    virtual void leadOut() { enterHall(); }
    /// The line is back, and there is nothing to log in to any more.
    virtual void onNoLogin() { leadOut(); }
    /// The server has let him go, or the result is in: another login would only seat him again.
    virtual bool isOut() const { return room().getProgress() == BaseUser::Progress::Gone; }
    /// The server no longer lets him in.
    virtual void tellRefusal(int status);
    /// What the player reads then, as the room's entry says.
    virtual RoomEntry::Refusal refusalBack() const { return entry_->refusalBack; }
    /// What the hall is told when he comes back to it.
    virtual GameEntryArgs hallEntry() const;
    /// What tells how a game has ended, while it lies over the room.
    virtual Node* shownResult() const { return nullptr; }
    /// Where the store opens.
    virtual int storePage() const;

    // ---- What it has for that

    /// The scene can play. It takes over the line on which the room's entry has logged in, and all messages that came
    /// meanwhile follow.
    void joinRoom();
    /// The one way out. `Leave`: he has waited for others, or looked on; once the match has begun, he stays. `GiveUp`:
    /// he has said YES to the match's own question. He is out with the server's answer, which the scene hears as his
    /// departure, or after some seconds. What the server has not heard by then it still hears: see Seats.
    using Wish = Seat::Wish;
    static constexpr Wish Leave = Seat::Leave, GiveUp = Seat::GiveUp;
    void leave(Wish wish);
    /// For what asks him whether he means it. It goes once his YES would change nothing: the match is over, or has
    /// begun where he only waits.
    void withdrawInTime(Node& question, Wish wish);
    bool isLeaving() const;
    /// The server has said that he is out. `isLeft`: others have removed him. The result may lie behind that in one
    /// batch, and has its own way out.
    void goOut(bool wasRemoved = false);
    /// Where one game follows another, he reads how the last one has ended before he goes.
    void onceRead(std::function<void()> goOn);
    void enterHall(bool isLeft = false) const;
    /// The player has left the room, and its connection ends.
    void onExit() override;

    const GameEntryArgs args_;

private:
    void logIn();
    void checkLoginState(const json& data);

    /// How he comes back to the room.
    const std::shared_ptr<const RoomEntry> entry_;
    Ref<Node> refusal_;
};

/// For the room that the player has entered last, which is one of this game.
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
