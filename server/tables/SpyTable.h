#pragma once

#include "app/product/spy/common/RoomKind.h"
#include "app/product/spy/model/Phase.h"
#include "server/tables/PartyTable.h"
#include "server/tables/SpyRules.h"

#include <optional>
#include <set>

namespace server {

class SpyWords;

/// The spy game, for six or eight who write or speak.
class SpyTable : public PartyTable {
public:
    using PartyTable::PartyTable;

    int seats() const override { return spy::getSeats(terms.hid); }
    void onCommand(Player& player, int command, const nlohmann::json& data) override;
    void onLeave(Player& player) override;
    std::vector<long long> voices() const override;
    bool awaits(long long playerId) const override;
    bool hasGivenUp(const Account& person) const override;
    Manners manners() const override;

    /// The state of the game that is being played, or was played last.
    const std::optional<SpyRules>& rules() const { return rules_; }

protected:
    Patience patience() const override { return {10, 3, 3}; }
    void tellBegin(const party::Begin& begin) override;
    void tellWait(const Player& to, int seconds) override { send(to, party::Begin{party::Begin::Soon, seconds}); }
    using PartyTable::tellRoom;
    void tellRoom(const Player& to, long long newcomer) override;
    void tellReplay(const Player& to) override;
    void tellStanding(const Player& to) override;
    void onBegin() override;
    void onGone(long long playerId) override;
    void onGameCommand(Player& player, int command, const nlohmann::json& data) override;

private:
    using Step = void (SpyTable::*)();

    bool isVoiceRoom() const { return spy::isVoiceRoom(terms.hid); }
    const std::string& wordOf(const Player& player) const;
    spy::Players bySeat() const;
    void tellRemaining();

    // ---- Stages. Each ends after its time, or when all have done their part.

    /// Goes on with `next` after so many seconds, in which nobody has a turn.
    void pause(double seconds, Step next);
    /// Begins a stage in which the players act, and then goes on with `next`.
    template <class Message> void open(spy::Phase stage, Message message, int seconds, Step next);
    /// Ends the stage after so many seconds. An end that was set before no longer counts.
    void endStage(double seconds = 0);

    // ---- The course of a game
    void nextRound();
    bool areStillTied();
    void describe();
    void nextSpeaker();
    void tellDescriptions();
    void vote();
    void countVotes();
    void voteOut(long long playerId);
    void letGuess();
    void giveUpGuess() { guess(""); }
    void winByGuess() { finish(spy::Spy); }
    void goOn();
    void finish(int winner);
    long long priceOfDefeat() const;
    long long settle(const Player& player, int winner);

    // ---- What the players do
    bool act(const Player& player, int command, const nlohmann::json& data);
    bool say(long long playerId, const std::string& text);
    bool castVote(long long voter, long long candidate);
    void guess(const std::string& word);
    spy::Descriptions descriptions() const;
    spy::Votes votes() const;
    /// Lets the made-up players among `players` act, each after a while, unless the stage is over by then.
    void letRobots(const spy::Players& players, float from, float to, const std::function<void(long long robot)>& act);
    std::string drawClue(long long playerId) const;
    std::string robotsLanguage() const;
    long long suspectOf(long long voter) const;

    std::optional<SpyRules> rules_;
    const SpyWords* words_ = nullptr;
    long long startTime_ = 0;
    int round_ = 0;
    int ties_ = 0;
    spy::Players turn_;       // who describes: everybody still in the game, or after a tie those who are tied
    std::set<long long> due_; // who has yet to act in this stage, or to speak after the present speaker
    std::map<long long, std::string> said_;
    std::map<std::string, int> timesSaid_; // how often each clue has been said at this table
    spy::Ballot ballot_;
    long long guesser_ = 0; // the spy who has been voted out and may guess the word, or 0
    bool isDecided_ = false;

    spy::Phase phase_;
    int step_ = 0; // counts the steps of the game, so that outdated timers do nothing
    Step next_ = nullptr;
    // By the lobby's clock
    long long stageBegan_ = 0;
    long long stageEnd_ = 0;
    std::function<void(const Player& to)> tellStage_;
};

} // namespace server
