#pragma once

#include "app/product/spy/model/GameUser.h"
#include "app/utils/views/party/JudgeChat.h"

#include <optional>
#include <set>

namespace spy {

/// The judge, who says in the chat what happens.
class Judge {
public:
    Judge(const GameUser& room, JudgeChat& chat) : room_(room), chat_(chat) {}

    void say(const std::string& key, const std::string& value = {}, const std::string& value1 = {});
    /// Says something about the stage that has begun. Returns false, and says nothing, if the player has already read
    /// it and was only away for a moment.
    bool sayStage(const std::string& key, const std::string& value = {});

    /// Notes who is in the room, and welcomes `newcomer` (0: nobody), unless they were there at the last call. Call it
    /// for each RoomInfo.
    void greet(long long newcomer);
    void tellDeparture(long long playerId);

    void tellSilent(const Descriptions& said);
    void beginVote();
    void tellOwnVote();
    void tellVotes();
    void tellTie(const TieBreak& tie);
    /// Keeps who is out until tellVerdict() is called, or until the judge says something else.
    void keepVerdict(const VotedOut& out);
    void tellVerdict();
    /// Says who is out, if the player may have missed it while away.
    void tellWhoIsOut();
    void tellResult(const Result& result);
    /// Says that a game has ended without a result, or while the player was away.
    void tellEnd(const std::string& key);
    void tellGold(const std::string& change);

private:
    void tellOut(const BasePlayer* player, int role);

    const GameUser& room_;
    JudgeChat& chat_;
    std::set<long long> present_; // who was in the room at the last greet(), without those who have left since
    int announced_ = 0;           // the number of the stage that was announced last
    bool hasSaidVote_ = false;
    int spiesInVote_ = 0;             // how many spies were still in when the last vote began
    std::set<long long> toldOut_;     // players of whom the judge has said that they are out of this game
    std::optional<VotedOut> verdict_; // what keepVerdict() holds back
};

} // namespace spy
