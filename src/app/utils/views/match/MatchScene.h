#pragma once

#include "app/MyApp.h"
#include "app/utils/views/match/EventQueue.h"

/// Base of the scenes in which a match is played against a game server.
///
///     server ──message──▶ room model ──▶ scene's queue ──one at a time──▶ seats, board, popups
///
/// The model takes in a message at once. What the players see of it waits in the queue until everything before has been
/// played, so that a piece is never captured before the move that does it:
///
///     inTurn<ludo::MoveResult>([this](const ludo::MoveResult& result, EventQueue::Done done) { ... });
///
/// **Getting back in step.** When the line was lost, the program was away, or the scene notices that it does not agree
/// with the server, it connects anew and logs in to the room again. The server then tells how things stand, and the
/// scene shows that in the place of what it had not played yet. While the room's `isReconnection` is set, views put
/// things where they belong without playing how they got there.
class MatchScene : public ViewBase {
public:
    // ---- News from outside: see ViewBase

    void onClientErrorHandle() override { resync(); }
    void qelGlobalfunctionOnPause() override;
    void qelGlobalfunctionOnResume() override { resync(); }
    void qelGlobalOnNetworkStateChanged(int state) override;

protected:
    explicit MatchScene(std::string name);

    // ---- What a game fills in

    /// A server plays along. Matches on one device have none.
    virtual bool isOnline() const { return true; }
    /// The result is in, and there is nothing to get back to.
    virtual bool isOver() const = 0;
    /// What the scene says when it logs in again.
    virtual json loginData() const = 0;
    /// The answer: the status, 0 when the player is in.
    virtual int loginStatus(const json& data) const { return int(toInteger(data, 0)); }
    /// He is not. The scene says why and leads him out.
    virtual void onRefused(int status) = 0;
    /// Out of step: stop what moves, and let nobody act until the server has told how things stand.
    virtual void stopSeats() {}

    // ---- What it has for that

    /// Takes over the connection on which the room's entry has logged in. All messages that came meanwhile follow.
    void joinRoom();
    void resync();
    /// Messages of this kind are played in their turn.
    template <class Message> void inTurn(std::function<void(const Message&, EventQueue::Done)> play)
    {
        atOnce<Message>([this, play = std::move(play)](const Message& message) {
            queue.push([=](EventQueue::Done done) { play(message, done); });
        });
    }
    /// And these when they come, whatever is being played.
    template <class Message> void atOnce(std::function<void(const Message&)> play)
    {
        app->gameUser->listen<Message>(*this, std::move(play));
    }

    EventQueue queue;

private:
    void logIn();
    void onBacklog();
    void stopPlaying();
    void checkLoginState(const json& data);
};
