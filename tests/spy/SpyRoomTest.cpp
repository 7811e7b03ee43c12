#include "app/product/spy/model/GameUser.h"
#include "app/product/spy/model/Questions.h"
#include "app/product/spy/views/match/VoiceChannel.h"
#include "app/product/spy/views/match/WritingBox.h"
#include "engine/base/Clock.h"
#include "support/AppTest.h"
#include "support/StandInHost.h"

#include <functional>
#include <optional>

namespace spy {

namespace {

class SpyRoomTest : public AppTest {
protected:
    SpyRoomTest()
    {
        takeRoom();
        tellRoom(1);
        room->setReconnection(false);
    }

    /// Makes a new room, as after a new start of the client.
    void takeRoom() { app->gameUser = room = std::make_shared<GameUser>(1, 42, "session"); }
    /// Sends a room message in which the first `describers` players have already described their words.
    void tellRoom(int state, int describers = 0, bool isOut = false)
    {
        RoomInfo info;
        info.hid = SixWriters;
        info.room_id = 2048;
        info.room_state = state;
        for (int id = 1; id <= 5; ++id) {
            SeatRow& row = info.players.emplace_back();
            row.playerId = row.seat = id;
            row.hasDescribed = id <= describers;
            row.isOut = isOut && id == 1;
        }
        hear(info);
    }
    template <class Message> void hear(const Message& message)
    {
        room->dataDispatch(Message::command, Entries::write(message));
    }

    std::shared_ptr<GameUser> room;
};

TEST_F(SpyRoomTest, WhoIsTiedWithOneOtherLeavesTheVoteToTheRest)
{
    const struct {
        Players candidates;
        bool mayVote;
    } votes[] = {{{1, 2, 3, 4, 5}, true}, {{2, 3}, true}, {{1, 3}, false}, {{1, 2, 3}, true}};
    for (const auto& vote : votes) {
        hear(Voting{20, vote.candidates});
        EXPECT_EQ(room->mayVote(), vote.mayVote) << json(vote.candidates);
    }
    room->vote(2);
    EXPECT_FALSE(room->mayVote()) << "once";
    EXPECT_TRUE(room->seesVotes());
    hear(VotedOut{1, Civilian});
    hear(Voting{20, {2, 3, 4}});
    EXPECT_FALSE(room->mayVote()) << "the player is out";
}

TEST_F(SpyRoomTest, WhoHasDescribedIsNotAskedAgainOnReturn)
{
    hear(Describing{30, {1, 2, 3}});
    EXPECT_TRUE(room->mayWrite());
    room->say("It is round");
    room->stopPlaying();
    tellRoom(1, 1);
    hear(party::Replay{1});
    hear(Describing{12, {1, 2, 3}});
    EXPECT_FALSE(room->mayWrite());
    EXPECT_FALSE(room->isReconnection) << "the player knows how the game stands";
    hear(VotedOut{5, Civilian});
    hear(Round{2});
    hear(Describing{30, {1, 2, 3}});
    EXPECT_TRUE(room->mayWrite()) << "the next round";
}

TEST_F(SpyRoomTest, WhoComesBackBetweenTwoTurnsIsAskedInTheNext)
{
    const std::vector<std::function<void()>> ways{
        [] {},
        [this] { advance(1.1f); }, // by now, the server would have announced a turn under way
        [this] { hear(Round{3}); },
        [this] {
            hear(VotedOut{2, Civilian});
        },
        [this] { hear(EqualVotes()); },
    };
    for (const bool isNewProgram : {false, true})
        for (size_t way = isNewProgram; way < ways.size(); ++way) { // a new program cannot see a new turn in ways[0]
            takeRoom();
            hear(Round{2});
            hear(Describing{30, {1, 2, 3}});
            room->say("It is round");
            hear(Voting{20, {1, 2, 3}});
            if (isNewProgram)
                takeRoom();
            room->stopPlaying();
            tellRoom(1, 1); // the message still describes the turn before
            hear(party::Replay{1});
            hear(Round{2});
            ways[way]();
            hear(Describing{30, {1, 3}});
            EXPECT_TRUE(room->mayWrite()) << way << (isNewProgram ? ", new program" : "");
        }
}

TEST_F(SpyRoomTest, ATurnInWhichEverybodyHasDescribedIsOver)
{
    for (const int describers : {3, 2}) {
        takeRoom();
        tellRoom(1, describers);
        hear(party::Replay{1});
        hear(Round{2});
        hear(Describing{30, {1, 2, 3}});
        EXPECT_EQ(room->mayWrite(), describers == 3) << "what the server says is of the turn before";
    }
}

TEST_F(SpyRoomTest, AVoteThatWasLostCanBeCastAgain)
{
    const struct {
        std::optional<Votes> tally;
        bool mayVote;
        bool isTallyFirst = false;
    } cases[] = {{std::nullopt, true},
                 {Votes{}, true},
                 {Votes{{{3, {4}}}}, true},
                 {Votes{{{3, {1, 4}}}}, false},
                 {Votes{{{3, {1, 4}}}}, false, true}};
    for (const auto& [tally, mayVote, isTallyFirst] : cases) {
        hear(Round{int(room->round) + 1});
        hear(Voting{20, {1, 2, 3, 4, 5}});
        room->vote(3);
        room->stopPlaying();
        tellRoom(1);
        hear(party::Replay{1});
        if (isTallyFirst)
            hear(*tally);
        hear(Voting{12, {1, 2, 3, 4, 5}});
        EXPECT_FALSE(room->mayVote()) << "it may have arrived";
        if (tally && !isTallyFirst)
            hear(*tally);
        advance(1.1f);
        EXPECT_EQ(room->mayVote(), mayVote);
    }
}

TEST_F(SpyRoomTest, AVoteRightAfterTheReturnCounts)
{
    hear(Voting{20, {1, 2, 3, 4, 5}});
    room->stopPlaying();
    tellRoom(1);
    hear(party::Replay{1});
    hear(Voting{12, {1, 2, 3, 4, 5}});
    ASSERT_TRUE(room->mayVote());
    room->vote(3);
    hear(Votes{{{3, {4}}}}); // the server did not have the player's vote yet
    advance(1.1f);
    EXPECT_FALSE(room->mayVote());
    hear(Votes{{{3, {4, 1}}}});
    EXPECT_FALSE(room->mayVote());
}

TEST_F(SpyRoomTest, WhoHasAccusedSomebodyWhoLeavesAtOnceCanVoteAgain)
{
    hear(Voting{20, {1, 2, 3, 4, 5}});
    room->stopPlaying();
    tellRoom(1);
    hear(party::Replay{1});
    hear(Voting{12, {1, 2, 3, 4, 5}});
    room->vote(3);
    hear(party::PersonLeft{3});
    advance(1.1f);
    EXPECT_TRUE(room->mayVote());
}

TEST_F(SpyRoomTest, WhoHasJustComeHasANameWhateverIsBeingPlayed)
{
    EventQueue::Done done;
    room->listen<Round>(*scene, [&](const Round&, EventQueue::Done end) { done = std::move(end); });
    hear(Round{2});
    RoomInfo info;
    info.room_id = 1;
    info.viewers.push_back({6, 47, "Noura"});
    hear(info);
    ASSERT_TRUE(room->getRoomPlayerInfo(6));
    EXPECT_EQ(room->getRoomPlayerInfo(6)->nickname, "Noura");
}

TEST_F(SpyRoomTest, WhatWasLostWithTheConnectionIsSaidAgainInTheSameTurnOnly)
{
    const struct {
        Players asked;
        std::string description;
        std::string word = "Ball";
    } turns[] = {{{1, 2, 3}, "It is round"}, {{1, 2}, ""}, {{1, 2, 3}, "", "Cube"}}; // another word means another game
    for (const auto& turn : turns) {
        hear(Word{"Ball"});
        hear(Describing{30, {1, 2, 3}});
        room->say("It is round");
        room->setReconnection(true);
        tellRoom(1);
        hear(party::Replay{1});
        hear(Word{turn.word});
        hear(Describing{12, turn.asked});
        EXPECT_EQ(room->getPlayerInfo(1)->description, turn.description);
        EXPECT_EQ(room->mayWrite(), turn.description.empty());
    }
}

/// After a lost line, the server announces a tie between the same players. If the player was away for longer than a
/// turn lasts, this is another tie.
TEST_F(SpyRoomTest, WhoIsTiedOnceMoreDescribesAnew)
{
    constexpr double kStart = 1000;
    for (const int describers : {0, 2}) {
        for (const double away : {5.0, 40.0}) {
            takeRoom();
            tellRoom(1);
            hear(Round{1});
            Clock::set(kStart);
            hear(TieBreak{30, {1, 2}});
            room->say("It is round");
            room->stopPlaying();
            Clock::set(kStart + away);
            const bool isSameTurn = away < 30;
            tellRoom(1, describers);
            hear(party::Replay{1});
            hear(Round{1});
            hear(TieBreak{25, {1, 2}});
            EXPECT_EQ(room->mayWrite(), !isSameTurn) << describers;
            EXPECT_EQ(room->getPlayerInfo(1)->description, isSameTurn && !describers ? "It is round" : "");
        }
    }
    Clock::set(0);
}

TEST_F(SpyRoomTest, WhoHasDescribedIsNotAskedAgainWhenTheRoundComesLast)
{
    takeRoom();
    advance(2);
    for (int time = 1; time <= 2; ++time) { // first after a new start of the program, then after a lost line
        tellRoom(1, 1);
        hear(party::Replay{1});
        hear(Describing{30, {1, 2, 3}});
        hear(Round{2});
        EXPECT_FALSE(room->mayWrite()) << time;
        room->stopPlaying();
    }
}

TEST_F(SpyRoomTest, WhatTheServerTellsAgainChangesNothing)
{
    hear(Round{2});
    hear(Descriptions{{{2, "round"}, {3, "sweet"}}});
    hear(Voting{20, {1, 2, 3, 4, 5}});
    room->vote(3);
    hear(party::Replay{1});
    hear(Round{2});
    hear(Voting{15, {1, 2, 3, 4, 5}});
    EXPECT_FALSE(room->mayVote());
    EXPECT_EQ(room->getPlayerInfo(2)->description, "round");
}

TEST_F(SpyRoomTest, NobodyIsAskedTwiceInAStageThatIsToldTwice)
{
    const std::vector<Players> orders{{1, 2, 3}, {1, 2, 3}, {3, 1, 2}};
    for (size_t time = 0; time < orders.size(); ++time) {
        hear(Describing{30, orders[time]});
        EXPECT_EQ(room->mayWrite(), time == 0);
        room->say("round");
    }
    for (size_t time = 0; time < orders.size(); ++time) {
        hear(Voting{20, orders[time]});
        EXPECT_EQ(room->mayVote(), time == 0);
        room->vote(2);
    }
    hear(TieBreak{30, {1, 2}});
    EXPECT_TRUE(room->mayWrite()) << "this is another stage";
}

/// When the player comes back to a vote, only the list of votes says whether theirs is in. It may come a moment later.
TEST_F(SpyRoomTest, WhoComesBackToAVoteFromTheHallVotesOnce)
{
    for (const bool hasVoted : {true, false}) {
        takeRoom();
        tellRoom(1);
        hear(Voting{15, {1, 2, 3, 4, 5}});
        EXPECT_TRUE(room->mayVote());
        room->vote(3);
        EXPECT_FALSE(room->mayVote() || room->awaits<AskVote>());
        hear(Votes{{{2, {hasVoted ? 1 : 4}}}});
        advance(2);
        EXPECT_EQ(room->awaits<AskVote>(), !hasVoted);
    }
}

TEST_F(SpyRoomTest, ASpyGuessesWhateverTheyHaveSaidBefore)
{
    hear(VotedOut{1, Spy});
    hear(Guessing{30, 1});
    tellRoom(1, 1); // the room message is repeated, as when somebody enters
    EXPECT_TRUE(room->mayWrite());
    for (const bool isRoomFirst : {true, false}) {
        room->stopPlaying();
        EXPECT_FALSE(room->mayWrite()) << "the server may have gone on";
        if (isRoomFirst)
            tellRoom(1, 1, true);
        hear(Guessing{20, 1});
        if (!isRoomFirst)
            tellRoom(1, 1, true);
        EXPECT_TRUE(room->mayWrite());
    }
}

TEST_F(SpyRoomTest, WhoHasMissedTheEndWaitsLikeTheOthers)
{
    hear(Word{"Umbrella"});
    hear(Voting{20, {1, 2, 3, 4, 5}});
    room->stopPlaying();
    tellRoom(0);
    EXPECT_FALSE(room->mayVote());
    EXPECT_EQ(room->word, "");

    hear(Word{"Parasol"});
    hear(party::Begin{party::Begin::Now});
    EXPECT_EQ(room->word, "Parasol");
}

TEST_F(SpyRoomTest, HowManyAreLeftIsRightOrNotSaid)
{
    const auto left = [this] {
        return room->remaining ? json{room->remaining->civilians, room->remaining->spies} : json();
    };
    EXPECT_EQ(left(), json()) << "the server has not told the number yet";
    hear(party::Restart());
    EXPECT_EQ(left(), json());
    hear(party::Begin{party::Begin::Now});
    EXPECT_EQ(left(), json({4, 1})) << "as the rules say";
    hear(Remaining{3, 1});
    hear(Result{Civilian, {"Umbrella", {1, 3, 4, 5}}, {"Parasol", {2}}, 150, 90});
    hear(Remaining{2, 2});
    hear(party::Begin{party::Begin::Now});
    EXPECT_EQ(left(), json({2, 2}));
    room->stopPlaying();
    tellRoom(1);
    EXPECT_EQ(left(), json({2, 2}));
    tellRoom(1, 0, true);
    EXPECT_EQ(left(), json()) << "one of them has gone meanwhile";
}

TEST_F(SpyRoomTest, ASpyWhoIsOutMayGuessOnce)
{
    hear(VotedOut{1, Spy});
    EXPECT_FALSE(room->mayWrite());
    hear(Guessing{30, 1});
    EXPECT_TRUE(room->mayWrite());
    room->say("Umbrella");
    EXPECT_FALSE(room->mayWrite());
}

TEST_F(SpyRoomTest, NobodyGivesAwayTheirOwnWord)
{
    hear(Word{"Cream"});
    EXPECT_TRUE(room->maySay("It is white"));
    EXPECT_FALSE(room->maySay("Ice cream"));
    hear(Guessing{30, 1});
    EXPECT_TRUE(room->maySay("Ice cream")) << "the other word may be longer";
    EXPECT_FALSE(room->maySay("cream "));
}

TEST_F(SpyRoomTest, ATextGoesWhereItsBoxWasOpenedForOrNowhere)
{
    StandInHost host(StandInHost::Ios);
    std::vector<std::string> sent;
    const auto sender = [&](const std::string& name) {
        return [&, name](const std::string& text) -> std::string {
            if (text == "my word")
                return "not that";
            sent.push_back(name + ": " + text);
            return "";
        };
    };
    WritingBox box(*scene, [] {});
    box.open(WritingBox::Clue, sender("clue"));
    const HostReply firstBox = host.later();
    box.open(WritingBox::Chat, sender("chat"));
    firstBox({{"text", "round"}});
    EXPECT_EQ(sent.size(), 0u);
    EXPECT_EQ(messages().size(), 1u) << "a message says that it was not sent";
    host.answer({{"text", "hello"}});
    EXPECT_EQ(sent, std::vector<std::string>{"chat: hello"});

    box.open(WritingBox::Clue, sender("clue"));
    host.answer({{"text", "my word"}});
    EXPECT_EQ(host.lastCall, R"(showInput {"params":"my word"} scriptHandler)") << "the player can mend it";
    const HostReply secondBox = host.later();
    box.close();
    secondBox({{"text", "too late"}});
    EXPECT_EQ(sent.size(), 1u);
}

TEST_F(SpyRoomTest, WhoLeavesIsKnownUntilTheNextGame)
{
    tellRoom(0);
    hear(party::Begin{party::Begin::Now});
    hear(party::PersonLeft{3});
    EXPECT_FALSE(room->getPlayerInfo(3));
    ASSERT_TRUE(room->whoPlayed(3));
    EXPECT_EQ(room->whoPlayed(3)->seatId, 3);
    room->reset();
    hear(party::Begin{party::Begin::Now});
    EXPECT_FALSE(room->whoPlayed(3));
}

TEST_F(SpyRoomTest, TheNextGameBeginsWithoutTheLastOne)
{
    hear(Word{"Umbrella"});
    hear(VotedOut{2, Spy});
    hear(Result{Civilian, {"Umbrella", {1, 3, 4, 5}}, {"Parasol", {2}}, 150, 90});
    hear(party::Restart());
    EXPECT_EQ(room->word, "");
    EXPECT_EQ(room->room_state, 0);
    EXPECT_TRUE(room->isIn(2));
    EXPECT_EQ(room->getPlayerInfo(2)->role, Unknown);
}

TEST_F(SpyRoomTest, TheMicrophoneIsOpenOnlyWhileThePlayerHoldsTheButton)
{
    StandInHost host(StandInHost::Ios);
    VoiceChannel voice(*scene);
    voice.press();
    advance(0.5f);
    EXPECT_EQ(host.lastCall, "") << "the player is in no channel";
    voice.release();
    voice.join(2048);
    voice.close();
    voice.allow(true);
    const std::string closed = host.lastCall;
    voice.press();
    advance(0.1f);
    EXPECT_EQ(host.lastCall, closed);
    voice.release();
    advance(0.5f);
    EXPECT_EQ(host.lastCall, closed) << "a short press opens nothing";
    voice.press();
    advance(0.3f);
    EXPECT_NE(host.lastCall, closed);
    voice.release();
    EXPECT_EQ(host.lastCall, closed);
    voice.press();
    advance(0.3f);
    voice.leave();
    const std::string left = host.lastCall;
    EXPECT_NE(left, closed);
    voice.press();
    advance(0.5f);
    EXPECT_EQ(host.lastCall, left);
}

} // namespace

} // namespace spy
