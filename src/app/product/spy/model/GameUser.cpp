#include "app/product/spy/model/GameUser.h"

#include "app/product/spy/model/Questions.h"
#include "app/utils/common/Speech.h"
#include "engine/scene/Stage.h"

namespace spy {

namespace {

Remaining dealRoles(int players)
{
    constexpr int kMostForOneSpy = 6;
    const int spies = players > kMostForOneSpy ? 2 : 1;
    return {players - spies, spies};
}

} // namespace

GameUser::GameUser(long long playerId, long long aid, const std::string& sessionId, std::shared_ptr<RoomLine> line)
    : RoomOf(playerId, aid, sessionId, std::move(line))
{
    setReconnection(true); // even the first login may lead into a running game
    hearOfRoom();
    hearOfTurns();
    hearOfVotes();
    hearOfEnd();
}

// ---- What the server says

void GameUser::hearOfRoom()
{
    receive<RoomInfo>([this](const RoomInfo& info) {
        if (!info.room_id)
            return; // an empty message
        meet(info);
        if (info.room_state == 0)
            remaining.reset();
        play<RoomInfo>(info, [this](const RoomInfo& info) { takeRoom(info); });
        if (info.room_state == 0)
            catchUp();
    });
    inTurn<party::Begin>([this](const party::Begin& begin) { takeBegin(begin); });
    receive<party::PersonLeft>([this](const party::PersonLeft& departure) {
        play(departure); // lets the scene say who leaves, before the room forgets their name
        queue.push([=](const EventQueue::Done&) { takeDeparture(departure); });
    });
    receive<party::Restart>([this](const party::Restart& restart) {
        remaining.reset();
        play<party::Restart>(restart, [this](const party::Restart&) { endGame(); });
    });
    inTurn<party::JudgeLine>(); // in turn, so that a new game is not announced before the last one has ended
}

void GameUser::hearOfTurns()
{
    receive<Word>([this](const Word& own) { playNews<Word>(own, [this](const Word& own) { return takeWord(own); }); });
    atOnce<Translation>([this](const Translation& own) {
        if (room_state > 0)
            word = own.word;
    });
    atOnce<Remaining>([this](const Remaining& left) {
        const bool isPlaying = room_state > 0 && !isDecided_;
        if (isPlaying || left.spies > 0) // between games, a message that no spies are left is about the last game
            remaining = left;
    });
    atOnce<party::StageTime>([this](const party::StageTime& time) {
        if (turn_)
            turn_->setLeft(time.left);
    });
    receive<Round>(
        [this](const Round& next) { playNews<Round>(next, [this](const Round& next) { return takeRound(next); }); });
    begin<Describing>(
        [](const Describing& turn) {
            return Phase{Phase::Describing, turn.players, turn.seconds};
        },
        [this](const Describing&) {
            ballot = {};
            setTied({});
            takeTurn();
        });
    receive<Descriptions>([this](const Descriptions& said) {
        playNews<Descriptions>(said, [this](const Descriptions& said) { return takeDescriptions(said); });
    });
    begin<Speaking>(
        [](const Speaking& turn) {
            return Phase{Phase::Speaking, {turn.playerId}, turn.seconds};
        },
        [this](const Speaking& turn) {
            setTied({});
            takeSpeaker(turn);
        });
    begin<SpeakingInTie>(
        [](const SpeakingInTie& turn) {
            return Phase{Phase::Speaking, {turn.playerId}, turn.seconds};
        },
        [this](const SpeakingInTie& turn) {
            takeSpeaker(turn);
            if (PlayerInfo* player = getPlayerInfo(turn.playerId))
                player->isTied = true; // the player may have come back after the TieBreak
        });
}

void GameUser::hearOfVotes()
{
    begin<Voting>(
        [](const Voting& vote) {
            return Phase{Phase::Voting, vote.candidates, vote.seconds};
        },
        [this](const Voting& vote) { takeVoting(vote); });
    inTurn<Votes>([this](const Votes& votes) { takeVotes(votes); });
    begin<EqualVotes>([](const EqualVotes&) { return Phase(); }, [this](const EqualVotes&) { clearTable(); });
    begin<TieBreak>(
        [this](const TieBreak& tie) {
            return Phase{isVoiceRoom() ? Phase::Judging : Phase::Describing, tie.players, tie.seconds};
        },
        [this](const TieBreak& tie) {
            ballot = {};
            setTied(tie.players);
            takeTurn();
        });
    receive<VotedOut>([this](const VotedOut& out) {
        playNews<VotedOut>(out, [this](const VotedOut& out) { return takeOut(out); });
        catchUp();
    });
}

void GameUser::hearOfEnd()
{
    begin<Guessing>(
        [](const Guessing& guess) {
            return Phase{Phase::Guessing, {guess.playerId}, guess.seconds};
        },
        [this](const Guessing& guess) {
            takeTurn();
            guesser = guess.playerId;
            if (PlayerInfo* spy = getPlayerInfo(guess.playerId))
                spy->hasDescribed = false; // the spy has yet to guess, even after describing their own word
        });
    receive<Guess>([this](const Guess& guess) {
        playNews<Guess>(guess, [this](const Guess& guess) {
            const bool isNews = isReconnection || !guesser || phase.kind == Phase::Guessing;
            breakOff(); // raises no TURN_MISSED, since the message says whether the spy has guessed
            clearTable();
            guessed = guess.isRight ? guess.word : "";
            return isNews;
        });
    });
    receive<Result>([this](const Result& told) {
        isDecided_ = true;
        remaining.reset();
        playNews<Result>(told, [this](const Result& told) {
            breakOff();
            clearTable();
            return !std::exchange(result, told);
        });
        play<party::Restart>({}, [this](const party::Restart&) { reset(); });
    });
}

void GameUser::forgetResult()
{
    if (result)
        isDecided_ = false;
    result.reset();
}

void GameUser::endGame()
{
    const bool isKnown = room_state == 0 || result, wasAway = isReconnection;
    reset();
    if (!isKnown)
        dispatchEvent(wasAway ? END_MISSED : BROKEN_OFF);
}

// ---- Coming back

/// Notes whether the player has to catch up. If so, plays all waiting messages at once: they still count, but are too
/// old to be shown one by one.
void GameUser::setReconnection(bool reconnection)
{
    if (reconnection)
        queue.hurry();
    PartyRoom::setReconnection(reconnection);
    isRoomComplete_ |= reconnection;
    if (!reconnection)
        return;
    isTallyLate_ |= awaits<AskVote>();
    tally_.stop();
    ballot.isOld = true;
    isRoundTold_ = isDecided_ = false;
    noteQuestion(); // ends the phase, since nobody may act before the server has sent the stage
}

void GameUser::goToHost()
{
    queue.mostWaiting = 5;
}

void GameUser::catchUp()
{
    queue.push([this](const EventQueue::Done&) { setReconnection(false); });
}

// ---- The room

std::vector<PlayerInfo*> GameUser::seated() const
{
    std::vector<PlayerInfo*> players;
    for (const auto& [id, player] : roomPlayers)
        players.push_back(getPlayerInfo(id));
    return players;
}

void GameUser::takeRoom(const RoomInfo& info)
{
    if (room_state > 0 && info.room_state == 0)
        endGame();
    PartyRoom::takeRoom(info);
    for (const party::PersonRow& viewer : info.viewers)
        roomPlayers.erase(viewer.playerId);
    std::vector<SeatRow> rows = info.players;
    for (SeatRow& row : rows) {
        if (row.isOut != true)
            toldOut_.erase(row.playerId); // another game has begun
        // Keeps the client's own `hasDescribed`, except after a reconnection: the player may have described the word
        // after the server sent this message. Always keeps it while a spy guesses: the server's is not about guesses.
        const PlayerInfo* player = getPlayerInfo(row.playerId);
        if (phase.kind == Phase::Guessing || (player && !isRoomComplete_))
            row.hasDescribed = player && player->hasDescribed;
    }
    const auto countIn = [this] {
        return std::count_if(roomPlayers.begin(), roomPlayers.end(),
                             [this](const auto& row) { return isIn(row.first); });
    };
    const auto before = countIn();
    const bool isComplete = std::exchange(isRoomComplete_, false);
    if (isComplete)
        toldAt_ = Stage::get().time();
    for (const PlayerInfo* player : seated())
        if (isComplete && std::none_of(rows.begin(), rows.end(),
                                       [=](const SeatRow& row) { return row.playerId == player->playerId; }))
            gone_.insert(roomPlayers.extract(player->playerId)); // the result may still name this player
    takeSeats<PlayerInfo>(rows, isComplete);
    if (isReconnection && countIn() != before)
        remaining.reset();
    takeViewers<PlayerInfo>(info.viewers);
}

/// Notes at once who has just come in: they may write in the chat before the room plays this message.
void GameUser::meet(const RoomInfo& info)
{
    const auto add = [this](const party::PersonRow& row) {
        if (getRoomPlayerInfo(row.playerId))
            return;
        auto person = std::make_unique<PlayerInfo>();
        person->PartyPlayer::update(row);
        viewerInfo[row.playerId] = std::move(person);
    };
    std::for_each(info.players.begin(), info.players.end(), add);
    std::for_each(info.viewers.begin(), info.viewers.end(), add);
}

void GameUser::takeBegin(const party::Begin& begin)
{
    if (begin.state != party::Begin::Now || (room_state > 0 && !result))
        return;
    gone_.clear();
    forgetResult();
    for (PlayerInfo* player : seated())
        player->resetInfo();
    room_state = 1;
    if (!remaining)
        remaining = dealRoles(int(roomPlayers.size()));
}

const BasePlayer* GameUser::whoPlayed(long long id) const
{
    const auto gone = gone_.find(id);
    return gone != gone_.end() && !isSeated(id) ? gone->second.get() : getPlayerInfo(id);
}

void GameUser::takeDeparture(const party::PersonLeft& departure)
{
    if (departure.playerId != playerId)
        gone_.insert(roomPlayers.extract(departure.playerId));
    viewerInfo.erase(departure.playerId);
    dispatchEvent(CHANGED);
}

void GameUser::reset()
{
    PartyRoom::reset();
    setReconnection(false);
    word.clear();
    guesser = 0;
    guessed.clear();
    toldOut_.clear();
    round = 1;
    breakOff();
    ballot = {};
    isTallyLate_ = false;
}

// ---- The course of a game

/// Whether a message is about the present stage, not a new one.
bool GameUser::isStill(const Turn& next) const
{
    return turn_ && turn_->isSame(next, [this](long long id) { return isSeated(id); }) &&
           !(isReconnection && turn_->endsBefore(next));
}

/// Whether a vote begins anew, since somebody has left who could be accused.
bool GameUser::isVotedAnew(const Turn& next) const
{
    return next.phase().kind == Phase::Voting && !(next.phase() == turn_->phase());
}

void GameUser::noteQuestion()
{
    if (mayVote() || mayWrite())
        asked_ = phase.kind;
    phase = {};
}

/// Breaks the stage off. The player then does not count as having missed it.
void GameUser::breakOff()
{
    phase = {};
    turn_.reset();
    asked_.reset();
    forgetQuestions();
}

void GameUser::endStage(bool goesOn)
{
    noteQuestion();
    forgetQuestions();
    const std::optional<Phase::Kind> asked = std::exchange(asked_, {});
    if (asked && !goesOn)
        dispatchEvent(TURN_MISSED, {{"stage", *asked}});
}

void GameUser::clearTable()
{
    endStage();
    for (PlayerInfo* player : seated())
        player->description.clear();
}

void GameUser::setTied(const Players& players)
{
    for (PlayerInfo* player : seated())
        player->isTied = Ballot::contains(players, player->playerId);
}

bool GameUser::takeWord(const Word& own)
{
    const std::string old = std::exchange(word, own.word);
    if (result && word != result->civilians.word && word != result->spies.word)
        forgetResult();
    if (isReconnection && !old.empty() && old != own.word) {
        breakOff();
        dispatchEvent(END_MISSED);
    }
    return isReconnection || old != own.word;
}

bool GameUser::takeRound(const Round& next)
{
    const bool wasTold = std::exchange(isRoundTold_, true);
    toldAt_ = Stage::get().time();
    if (round == next.number)
        return isReconnection;
    if (!wasTold && phase.isUnderWay()) { // the player came during this stage, and learns its round only now
        round = next.number;
        dispatchEvent(CHANGED);
        return false;
    }
    const bool isLater = round > 0 && next.number > round && !result;
    if (isLater && isReconnection && stage && ballot.candidates.empty() && !asked_ && isIn(playerId) &&
        !getPlayerInfo(playerId)->isTied)
        asked_ = Phase::Voting; // each round has a vote, and the player has missed this one
    if (wasTold)
        setReconnection(false); // the player sees this round begin, and so has caught up
    if (!isReconnection && phase.isUnderWay())
        breakOff();
    clearTable();
    turn_.reset();
    ballot = {};
    setTied({});
    round = next.number;
    return true;
}

/// Begins a stage. When the player has just come, keeps in mind who has already described their word in this stage.
void GameUser::takeTurn()
{
    clearTable();
    for (PlayerInfo* player : seated())
        player->hasDescribed &= isReconnection;
}

bool GameUser::takeDescriptions(const Descriptions& said)
{
    bool isNew = false;
    for (const Description& row : said.all)
        if (PlayerInfo* player = getPlayerInfo(row.playerId)) {
            if (isReconnection && player->isMine() && row.text.empty() && !player->description.empty())
                asked_ = Phase::Describing; // the clue was lost with the line
            isNew |= !std::exchange(player->hasDescribed, true);
            isNew |= std::exchange(player->description, row.text) != row.text;
        }
    return isNew;
}

void GameUser::takeSpeaker(const Speaking& turn)
{
    clearTable();
    ballot = {};
    if (PlayerInfo* player = getPlayerInfo(turn.playerId))
        player->hasDescribed = true;
}

void GameUser::takeVoting(const Voting& vote)
{
    tally_.stop();
    for (PlayerInfo* player : seated())
        player->hasDescribed = false;
    if (isReconnection && !ballot.isOld) { // keeps the tally, if it has come before this message
        ballot.candidates = vote.candidates;
        return;
    }
    if (isReconnection && Ballot::areSame(ballot.candidates, vote.candidates))
        return awaitTally();
    ballot = {vote.candidates, {}};
    if (stage == 0) // the player has just come, and the vote may be under way
        awaitTally();
}

/// Waits a moment for the server's tally of the votes: if the player has come into a running vote, the room may lack
/// some. `accused`: whom the player accuses meanwhile, or 0. That vote is sent only if the tally has none by the
/// player.
void GameUser::awaitTally(long long accused)
{
    constexpr float kAtOnce = 1;
    tally_ = Stage::get().scheduler().once([this, accused] { endTally(accused); }, kAtOnce);
}

void GameUser::endTally(long long accused)
{
    ballot.forgetIfOld();
    if (accused && !isSeated(accused))
        ballot.voter = 0;
    else if (accused && phase.kind == Phase::Voting && !ballot.isCounted(playerId))
        accuse(accused);
    dispatchEvent(CHANGED);
}

void GameUser::takeVotes(const Votes& votes)
{
    ballot.forgetIfOld();
    for (const VoteRow& row : votes.all)
        ballot.votes[row.playerId] = row.voters;
}

bool GameUser::takeOut(const VotedOut& out)
{
    if (!toldOut_.insert(out.playerId).second && !isReconnection)
        return false;
    PlayerInfo* player = getPlayerInfo(out.playerId);
    clearTable();
    setTied({});
    if (player) {
        player->isOut = true;
        player->role = out.role;
    }
    return true;
}

// ---- What the player may do now

bool GameUser::isIn(long long id) const
{
    const PlayerInfo* player = getPlayerInfo(id);
    return player && !player->isOut;
}

int GameUser::knownRole() const
{
    const PlayerInfo* me = getPlayerInfo(playerId);
    const bool isLastSpyOut = remaining && remaining->spies == 0;
    return !me ? Unknown : me->role == Unknown && isLastSpyOut ? Civilian : me->role;
}

bool GameUser::isTie() const
{
    const std::vector<PlayerInfo*> players = seated();
    return std::any_of(players.begin(), players.end(), [](const PlayerInfo* player) { return player->isTied; });
}

bool GameUser::isAccused() const
{
    const PlayerInfo* me = getPlayerInfo(playerId);
    return me && me->isTied;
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
    return phase.kind == Phase::Voting && isIn(playerId) && ballot.isFor(playerId) && !ballot.hasVoted(playerId);
}

std::optional<TcpFrame> GameUser::getFarewell() const
{
    return isPlaying() ? std::nullopt : PartyRoom::getFarewell();
}

void GameUser::say(const std::string& text)
{
    if (turn_)
        turn_->said = text;
    ask(AskSay{text, AskSay::Word});
    if (PlayerInfo* me = getPlayerInfo(playerId)) {
        me->hasDescribed = true;
        me->description = phase.kind == Phase::Describing ? text : "";
    }
    dispatchEvent(CHANGED);
}

/// Lets the player take part in a stage. If a lost connection has kept the player's words from the server, sends them
/// again. A client that has just started does not know these words, and goes by what the server says.
void GameUser::takePart(Turn next, bool goesOn)
{
    const PlayerInfo* me = getPlayerInfo(playerId);
    if (goesOn)
        next.said = turn_->said;
    else if (++stage == 1 && me && me->hasDescribed && !hasJustBegun())
        next.said = "";
    turn_ = std::move(next);
    if (phase.kind == Phase::Describing)
        for (PlayerInfo* player : seated()) // shows the others as still writing until the server sends all descriptions
            player->hasDescribed &= player == me && turn_->said;
    if (isReconnection && mayWrite() && turn_->said)
        say(std::string(*turn_->said));
}

/// Whether the stage begins only now, and was not already running when the player came. A running one arrives within a
/// second of the room's state, in which somebody still has to describe the word.
bool GameUser::hasJustBegun() const
{
    constexpr double kAtOnce = 1;
    return Stage::get().time() - toldAt_ > kAtOnce ||
           std::all_of(phase.players.begin(), phase.players.end(), [this](long long id) {
               const PlayerInfo* player = getPlayerInfo(id);
               return !player || player->hasDescribed;
           });
}

void GameUser::endSpeech()
{
    ask(AskEndOfSpeech());
    phase = {};
    dispatchEvent(CHANGED);
}

void GameUser::vote(long long candidate)
{
    if (tally_.running())
        awaitTally(candidate);
    else
        accuse(candidate);
    ballot.vote(playerId);
    dispatchEvent(CHANGED);
}

/// Sends a vote. Some servers send the tally only when all have voted: after one vote without an answer, the room no
/// longer waits for answers in this game.
void GameUser::accuse(long long candidate)
{
    ask(AskVote{candidate});
    if (isTallyLate_)
        forgetQuestions();
}

} // namespace spy
