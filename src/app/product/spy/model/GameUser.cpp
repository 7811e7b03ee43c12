#include "app/product/spy/model/GameUser.h"

#include "app/product/spy/model/Questions.h"
#include "app/product/spy/model/Speech.h"
#include "app/utils/network/PacedLine.h"

namespace spy {

GameUser::GameUser(long long playerId, long long aid, const std::string& sessionId)
    : PartyRoom(playerId, aid, sessionId, std::make_shared<PacedLine>())
{
    setReconnection(true); // it may have been playing for a while
    receive<RoomInfo>([this](const RoomInfo& info) {
        play<RoomInfo>(info, [this](const RoomInfo& info) { takeRoom(info); });
        if (info.room_state == 0)
            catchUp();
    });
    inTurn<party::Begin>([this](const party::Begin& begin) { takeBegin(begin); });
    inTurn<party::Replay>([this](const party::Replay& replay) { isReconnection |= replay.value == 1; });
    receive<party::PersonLeft>([this](const party::PersonLeft& departure) {
        play(departure); // while he still has a name
        queue.push([=](const EventQueue::Done&) { takeDeparture(departure); });
    });
    inTurn<party::Restart>([this](const party::Restart&) { reset(); });

    inTurn<Word>([this](const Word& own) { word = own.word; });
    atOnce<Translation>([this](const Translation& own) {
        if (room_state > 0)
            word = own.word;
    });
    atOnce<Remaining>([this](const Remaining& left) { remaining = left; });
    inTurn<Round>([this](const Round& next) {
        if (isReconnection && round == next.number)
            return;
        clearTable();
        ballot = {};
        setTied({});
        round = next.number;
    });
    begin<Describing>([this](const Describing& turn) {
        ballot = {};
        setTied({});
        takeTurn(Phase::Describing, turn.players);
    });
    inTurn<Descriptions>([this](const Descriptions& said) {
        for (const Description& row : said.all)
            if (PlayerInfo* player = getPlayerInfo(row.playerId)) {
                player->hasDescribed = true;
                player->description = row.text;
            }
    });
    begin<Speaking>([this](const Speaking& turn) {
        setTied({});
        takeSpeaker(turn);
    });
    begin<SpeakingInTie>([this](const SpeakingInTie& turn) { takeSpeaker(turn); });
    begin<Voting>([this](const Voting& vote) {
        phase = {Phase::Voting, {}};
        for (PlayerInfo* player : seated())
            player->hasDescribed = false;
        if (isReconnection && ballot.candidates == vote.candidates) {
            isBallotOld_ = wasAway_; // who has voted follows
            return;
        }
        ballot = {vote.candidates, {}};
        hasVoted_ = false;
    });
    inTurn<Votes>([this](const Votes& votes) { takeVotes(votes); });
    inTurn<EqualVotes>([this](const EqualVotes&) { clearTable(); });
    begin<TieBreak>([this](const TieBreak& tie) {
        ballot = {};
        setTied(tie.players);
        takeTurn(isVoiceRoom() ? Phase::Judging : Phase::Describing, tie.players);
    });
    inTurn<VotedOut>([this](const VotedOut& out) {
        clearTable();
        setTied({});
        if (PlayerInfo* player = getPlayerInfo(out.playerId)) {
            player->isOut = true;
            player->role = out.role;
        }
    });
    begin<Guessing>([this](const Guessing& guess) { takeTurn(Phase::Guessing, {guess.playerId}); });
    inTurn<Guess>([this](const Guess& guess) {
        clearTable();
        guessed = guess.isRight ? guess.word : "";
    });
    receive<Result>([this](const Result& result) {
        play<Result>(result, [this](const Result&) { clearTable(); });
        play<party::Restart>({}, [this](const party::Restart&) { reset(); });
    });
}

// ---- Coming back

void GameUser::setReconnection(bool reconnection)
{
    PartyRoom::setReconnection(reconnection);
    isRoomComplete_ |= reconnection;
    wasAway_ = reconnection;
}

void GameUser::catchUp()
{
    queue.push([this](const EventQueue::Done&) { setReconnection(false); });
}

// ---- The room

PlayerInfo* GameUser::getPlayerInfo(long long id) const
{
    return static_cast<PlayerInfo*>(PartyRoom::getPlayerInfo(id)); // the room takes in no others
}

std::vector<PlayerInfo*> GameUser::seated() const
{
    std::vector<PlayerInfo*> players;
    for (const auto& [id, player] : roomPlayers)
        players.push_back(getPlayerInfo(id));
    return players;
}

void GameUser::takeRoom(const RoomInfo& info)
{
    PartyRoom::takeRoom(info);
    for (const party::PersonRow& viewer : info.viewers) // he has left his seat
        roomPlayers.erase(viewer.playerId);
    std::vector<SeatRow> rows = info.players;
    for (SeatRow& row : rows)
        if (const PlayerInfo* player = getPlayerInfo(row.playerId); player && !isRoomComplete_)
            row.hasDescribed |= player->hasDescribed; // he may have done so while this was on its way
    takeSeats<PlayerInfo>(rows, std::exchange(isRoomComplete_, false));
    takeViewers<PlayerInfo>(info.viewers);
}

void GameUser::takeBegin(const party::Begin& begin)
{
    if (begin.state != party::Begin::Now || room_state > 0)
        return;
    reset();
    room_state = 1;
}

void GameUser::takeDeparture(const party::PersonLeft& departure)
{
    removePlayer(departure.playerId);
    viewerInfo.erase(departure.playerId);
    dispatchEvent(CHANGED);
}

void GameUser::reset()
{
    PartyRoom::reset();
    word.clear();
    guessed.clear();
    round = 1;
    remaining = {};
    phase = {};
    ballot = {};
}

// ---- The course of a game

/// The judge has the word.
void GameUser::clearTable()
{
    phase = {};
    for (PlayerInfo* player : seated())
        player->description.clear();
}

void GameUser::setTied(const Players& players)
{
    for (PlayerInfo* player : seated())
        player->isTied = Ballot::contains(players, player->playerId);
}

/// Who comes back is not asked for what he has described already.
void GameUser::takeTurn(Phase::Kind kind, const Players& players)
{
    clearTable();
    phase = {kind, players};
    for (PlayerInfo* player : seated())
        player->hasDescribed &= isReconnection;
}

void GameUser::takeSpeaker(const Speaking& turn)
{
    clearTable();
    ballot = {};
    phase = {Phase::Speaking, {turn.playerId}};
    if (PlayerInfo* player = getPlayerInfo(turn.playerId))
        player->hasDescribed = true;
}

void GameUser::takeVotes(const Votes& votes)
{
    if (std::exchange(isBallotOld_, false)) {
        ballot.votes.clear();
        hasVoted_ = false;
    }
    for (const VoteRow& row : votes.all)
        ballot.votes[row.playerId] = row.voters;
    hasVoted_ |= ballot.hasVoted(playerId);
}

// ---- What the player may do now

bool GameUser::isIn(long long id) const
{
    const PlayerInfo* player = getPlayerInfo(id);
    return player && !player->isOut;
}

bool GameUser::isTie() const
{
    const std::vector<PlayerInfo*> players = seated();
    return std::any_of(players.begin(), players.end(), [](const PlayerInfo* player) { return player->isTied; });
}

bool GameUser::mayWrite() const
{
    const PlayerInfo* me = getPlayerInfo(playerId);
    const bool isAsked =
        (phase.isFor(Phase::Describing, playerId) && isIn(playerId)) || phase.isFor(Phase::Guessing, playerId);
    return me && isAsked && !me->hasDescribed;
}

bool GameUser::maySay(const std::string& text) const
{
    return phase.kind == Phase::Guessing ? !isWord(text, word) : !isWordIn(text, word);
}

bool GameUser::mayVote() const
{
    return phase.kind == Phase::Voting && isIn(playerId) && ballot.isFor(playerId) && !hasVoted_;
}

void GameUser::say(const std::string& text)
{
    ask(AskSay{text, AskSay::Word});
    if (PlayerInfo* me = getPlayerInfo(playerId)) {
        me->hasDescribed = true;
        me->description = phase.kind == Phase::Describing ? text : "";
    }
    dispatchEvent(CHANGED);
}

void GameUser::endSpeech()
{
    ask(AskEndOfSpeech());
    phase = {};
    dispatchEvent(CHANGED);
}

void GameUser::vote(long long candidate)
{
    hasVoted_ = true;
    ask(AskVote{candidate});
    dispatchEvent(CHANGED);
}

} // namespace spy
