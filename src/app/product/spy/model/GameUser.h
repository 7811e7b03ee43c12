#pragma once

#include "app/product/spy/common/RoomKind.h"
#include "app/product/spy/model/PlayerInfo.h"
#include "app/product/spy/model/Turn.h"
#include "app/utils/models/PartyRoom.h"
#include "engine/scene/Timer.h"

#include <optional>
#include <set>

namespace spy {

/// A room of the spy game. It knows all that the table shows, so that views only look.
class GameUser : public RoomOf<PlayerInfo, PartyRoom> {
public:
    GameUser(long long playerId, long long aid, const std::string& sessionId,
             std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>());

    /// The table looks different, and no message has said so.
    static constexpr const char* CHANGED = "changed";
    /// A game has ended while the player was away, and nobody tells him how.
    static constexpr const char* END_MISSED = "end_missed";
    /// The server has ended a game without a result.
    static constexpr const char* BROKEN_OFF = "broken_off";
    /// What the player was asked for is over, and he has not done it. `stage` is the kind of its phase.
    static constexpr const char* TURN_MISSED = "turn_missed";

    // ---- The game

    /// The player's own word, "" while he has none.
    std::string word;
    int round = 1;
    /// Who has not been found out yet. Nothing while nobody has said so.
    std::optional<Remaining> remaining;
    Phase phase;
    /// Its number, from 1. Whoever comes back to the stage that he has left finds the same one.
    int stage = 0;
    Ballot ballot;
    /// The word of the civilians, once a spy has guessed it.
    std::string guessed;
    /// How the last game has ended, until the next one begins.
    std::optional<Result> result;

    bool isVoiceRoom() const { return spy::isVoiceRoom(hid); }
    /// Some are tied, and a new vote decides between them.
    bool isTie() const;
    /// Has a seat and is not out. Who looks on is treated like somebody who is.
    bool isIn(long long id) const;
    /// All listen to him: he speaks, or guesses the other word.
    bool hasFloor(long long id) const { return phase.isFor(Phase::Speaking, id) || phase.isFor(Phase::Guessing, id); }

    // ---- What the player may do now

    /// Describe the own word, or guess the other one.
    bool mayWrite() const;
    /// Nobody gives away his own word, and it is not the other one either.
    bool maySay(const std::string& text) const;
    bool mayVote() const;
    /// Who has still to vote does not know how the others have.
    bool seesVotes() const { return !mayVote(); }
    /// Who was away may not have heard of all votes.
    bool knowsVotes() const { return !ballot.isOld; }

    /// He can leave without losing his stake: nothing runs, or it is decided, or he looks on.
    bool mayLeave() const { return room_state == 0 || isDecided_ || !isSeated(playerId); }
    /// Who gives a game up says nothing before it has ended.
    std::optional<TcpFrame> getFarewell() const override;

    bool maySpeak() const { return phase.isFor(Phase::Speaking, playerId) && isIn(playerId); }

    void say(const std::string& text);
    void endSpeech();
    void vote(long long candidate);

    // ---- BaseUser

    /// He shares something there, which may take long: of what waits until he is back, only a little is played.
    void goToHost();
    /// Somebody who plays, or has left during this game.
    const BasePlayer* whoPlayed(long long id) const;

    void setReconnection(bool reconnection) override;
    void reset() override;

protected:
    bool isPlaying() const override { return !mayLeave(); }

private:
    /// For what begins a stage: whoever has come back is up to date then.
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
    /// All who sit at the table.
    std::vector<PlayerInfo*> seated() const;

    std::map<long long, std::unique_ptr<BasePlayer>> gone_; // since this game began
    bool isRoomComplete_ = true;                            // the next record of it
    bool isRoundTold_ = false;                              // since he is back
    double toldAt_ = 0;                                     // how the game stands
    std::optional<Turn> turn_;                              // the last one that he has been told of
    std::optional<Phase::Kind> asked_;                      // of the player, before the line broke
    bool isDecided_ = false;                                // though the player may not have seen it yet
    OwnTimer tally_;
    bool isTallyLate_ = false;    // in this game, a vote has had no answer
    std::set<long long> toldOut_; // whoever the server has said so of
};

} // namespace spy
