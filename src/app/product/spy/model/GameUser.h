#pragma once

#include "app/product/spy/common/RoomKind.h"
#include "app/product/spy/model/PlayerInfo.h"
#include "app/product/spy/model/Turn.h"
#include "app/utils/models/PartyRoom.h"
#include "engine/scene/Timer.h"

#include <optional>
#include <set>

namespace spy {

/// A room of the spy game.
class GameUser : public RoomOf<PlayerInfo, PartyRoom> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>());

    /// The least gold with which a room lets a player in.
    static constexpr long long kLeastGold = 200;

    /// Raised when the scene has to show the table anew, but has no message to play.
    static constexpr const char* CHANGED = "changed";
    /// Raised when a game has ended while the player was away, and the server does not say how.
    static constexpr const char* END_MISSED = "end_missed";
    /// Raised when the server has ended a game without a result.
    static constexpr const char* BROKEN_OFF = "broken_off";
    /// Raised when the player has not done in time what a stage asked for. The event's `stage` is a Phase::Kind.
    static constexpr const char* TURN_MISSED = "turn_missed";

    // ---- The game

    std::string word;
    int round = 1;
    /// How many civilians and spies are still in the game. Nothing while that is not known.
    std::optional<Remaining> remaining;
    Phase phase;
    /// How many stages have begun since the player came into the room. A stage to which they come back counts only
    /// once.
    int stage = 0;
    Ballot ballot;
    /// The spy who guesses the civilians' word, until the next stage begins; otherwise 0.
    long long guesser = 0;
    /// The word of the civilians, if a spy has guessed it right; otherwise "".
    std::string guessed;
    /// How the last game has ended, until the next one begins.
    std::optional<Result> result;

    bool isVoiceRoom() const { return spy::isVoiceRoom(hid); }
    bool isTie() const;
    /// Whether the player is among those with equally many votes, and so has to convince the others.
    bool isAccused() const;
    /// Whether the person with this id has a seat, and is not out.
    bool isIn(long long id) const;
    /// The player's role, if they can know it: those who are out do, and once no spy is left, the others are civilians.
    int knownRole() const;
    bool hasFloor(long long id) const { return phase.isFor(Phase::Speaking, id) || phase.isFor(Phase::Guessing, id); }

    // ---- What the player may do now

    /// Whether the player may now describe their own word or, as a spy who is out, guess that of the civilians.
    bool mayWrite() const;
    /// Whether the player may send this text: a description must not contain their own word, and a guess must be
    /// another word.
    bool maySay(const std::string& text) const;
    bool mayVote() const;
    bool seesVotes() const { return !mayVote() && !guesser; }
    bool knowsVotes() const { return !ballot.isOld; }

    bool isPlaying() const override { return PartyRoom::isPlaying() && !isDecided_; }
    /// The message by which the player leaves. Nothing while the player's game runs, since the server lets nobody leave
    /// then: if they give up, the message is sent when the game has ended.
    std::optional<TcpFrame> getFarewell() const override;

    bool maySpeak() const { return phase.isFor(Phase::Speaking, playerId) && isIn(playerId); }
    /// Whether the game waits for the player.
    bool isAsked() const { return mayWrite() || maySpeak() || mayVote(); }

    void say(const std::string& text);
    void endSpeech();
    void vote(long long candidate);

    // ---- The room

    /// Call this before the player shares something in the host app, which may take long. If too many messages wait
    /// afterwards, the room asks for the present state instead of playing them.
    void goToHost();
    /// The person with this id, if they play, or have left during this game; else null.
    const BasePlayer* whoPlayed(long long id) const;

    long long keptGold() const override { return kLeastGold; }
    void setReconnection(bool reconnection) override;
    void reset() override;

private:
    /// Makes the room take in messages of a kind that begins a stage. `phaseOf` reads the stage from a message, and
    /// `takeIn` makes the other changes.
    template <class Message>
    void begin(std::function<Phase(const Message& message)> phaseOf, std::function<void(const Message& message)> takeIn)
    {
        receive<Message>([=](const Message& message) {
            playNews<Message>(message, [=](const Message& message) {
                const Turn next(phaseOf(message), queue.waited());
                const bool goesOn = isStill(next);
                if (goesOn && !isReconnection && !isVotedAnew(next))
                    return false;
                endStage(goesOn);
                guesser = 0;
                takeIn(message);
                forgetResult();
                phase = next.phase();
                takePart(next, goesOn);
                return true;
            });
            catchUp();
        });
    }
    bool isStill(const Turn& next) const;
    bool isVotedAnew(const Turn& next) const;
    void catchUp();
    void takePart(Turn next, bool goesOn);
    bool hasJustBegun() const;

    void hearOfRoom();
    void hearOfTurns();
    void hearOfVotes();
    void hearOfEnd();
    void forgetResult();
    void endGame();

    void meet(const RoomInfo& info);
    void takeRoom(const RoomInfo& info);
    void takeBegin(const party::Begin& begin);
    void takeDeparture(const party::PersonLeft& departure);
    bool takeWord(const Word& own);
    bool takeRound(const Round& next);
    void takeTurn();
    bool takeDescriptions(const Descriptions& said);
    void takeSpeaker(const Speaking& turn);
    void takeVoting(const Voting& vote);
    void awaitTally(long long accused = 0);
    void endTally(long long accused);
    void accuse(long long candidate);
    void takeVotes(const Votes& votes);
    bool takeOut(const VotedOut& out);
    void noteQuestion();
    void breakOff();
    void endStage(bool goesOn = false);
    void clearTable();
    void setTied(const Players& players);
    std::vector<PlayerInfo*> seated() const;

    std::map<long long, std::unique_ptr<BasePlayer>> gone_; // who has left since this game began
    bool isRoomComplete_ = true;                            // the next message with the room lists all players
    bool isRoundTold_ = false;                              // the server has sent the round over this connection
    double toldAt_ = 0;                                     // when the server has last sent all players, or a round
    std::optional<Turn> turn_;                              // the last stage that the server has sent
    std::optional<Phase::Kind> asked_; // what the player had not done yet when the last stage broke off
    bool isDecided_ = false;           // the game has a result, which the player may not have seen yet
    OwnTimer tally_;
    bool isTallyLate_ = false;    // in this game, a vote has had no answer
    std::set<long long> toldOut_; // players of whom the server has said that they are out
};

} // namespace spy
