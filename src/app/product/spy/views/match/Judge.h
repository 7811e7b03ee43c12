#pragma once

#include "app/product/spy/model/GameUser.h"
#include "app/utils/views/party/JudgeChat.h"

#include <set>

namespace spy {

/// The judge, who says in the chat what happens. There, the player can still read it when the announcement over the
/// table has gone.
class Judge {
public:
    Judge(const GameUser& room, JudgeChat& chat) : room_(room), chat_(chat) {}

    /// Says the text of a key, with these values in it.
    void say(const std::string& key, const std::string& value = {}, const std::string& value1 = {});
    /// Says something about the stage that has begun. Returns false, and says nothing, if the player has already read
    /// it and was only away for a moment.
    bool sayStage(const std::string& key, const std::string& value = {});

    /// Says who has written nothing.
    void tellSilent(const Descriptions& said);
    void beginVote();
    /// Says against whom the player has voted, once the server knows it.
    void tellOwnVote();
    /// Says who has voted against whom. Whoever has the most votes comes last.
    void tellVotes();
    void tellTie(const TieBreak& tie);
    void tellOut(const BasePlayer* player, int role);
    /// Says who is out, if the player may have missed it while away.
    void tellWhoIsOut();
    void tellResult(const Result& result);
    /// Says that a game has ended without a result, or while the player was away.
    void tellEnd(const std::string& key);
    /// Says how much gold the player has won or lost in a game.
    void tellGold(const std::string& change);

private:
    const GameUser& room_;
    JudgeChat& chat_;
    int announced_ = 0; // the number of the stage that was announced last
    bool hasSaidVote_ = false;
    std::set<long long> toldOut_; // players of whom the judge has said that they are out of this game
};

} // namespace spy
