#pragma once

#include "app/product/spy/model/GameUser.h"
#include "app/utils/views/party/JudgeChat.h"

#include <set>

namespace spy {

/// What the judge says in the chat, where everybody can still read it when the announcement over the table has gone.
class Judge {
public:
    Judge(const GameUser& room, JudgeChat& chat) : room_(room), chat_(chat) {}

    /// The text of a key, with values in it.
    void say(const std::string& key, const std::string& value = {}, const std::string& value1 = {});
    /// Of the stage that has begun. Who has only been away for a moment has heard it: then it is false.
    bool sayStage(const std::string& key, const std::string& value = {});

    /// Whose slip is empty, and why.
    void tellSilent(const Descriptions& said);
    void beginVote();
    /// As soon as the server knows it.
    void tellOwnVote();
    /// Who has accused whom, the one with the most votes last.
    void tellVotes();
    void tellTie(const TieBreak& tie);
    void tellOut(const BasePlayer* player, int role);
    /// To somebody who may have been away.
    void tellWhoIsOut();
    void tellResult(const Result& result);
    /// Of a game without a result, or with one that he has not seen.
    void tellEnd(const std::string& key);
    /// What a game has brought the player.
    void tellGold(const std::string& change);

private:
    const GameUser& room_;
    JudgeChat& chat_;
    int announced_ = 0; // the number of a stage
    bool hasSaidVote_ = false;
    std::set<long long> toldOut_; // in this game
};

} // namespace spy
