#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/spy/model/GameUser.h"
#include "app/product/spy/views/SpyGameScene.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/gift/GiftSheet.h"
#include "app/utils/views/lobby/Profile.h"
#include "looks/Look.h"
#include "looks/Room.h"

using namespace spy;

namespace {

struct Person {
    long long id;
    const char* name;
    const char* picture;
    const char* says;
};
constexpr Person kPeople[] = {
    {7001, "Mia", "cat", "It opens with a click"},
    {7002, "Layla", "rabbit", "The wind is no friend of it"},
    {7003, "سلمان", "lion", "يحميني من الشمس"},
    {7004, "小明", "panda", "I forget it on the bus"},
    {7005, "Budi", "tiger", "Big ones stand on the beach, and small ones fit into a handbag"},
    {7006, "Noura", "unicorn", "You need it in July"},
    {7007, "Omar", "fox", "Mary had one"},
    {7008, "Sir Reginald", "dog", "Black, mostly"},
};

Players seats(int count)
{
    Players players;
    for (int i = 0; i < count; ++i)
        players.push_back(kPeople[i].id);
    return players;
}

void open(int hid, bool plays = true)
{
    Platform::gameId = GAME_SPY_ID;
    app->userData = std::make_unique<UserData>(kPeople[0].id, 42, "session");
    app->userData->setGold(48200);
    app->userData->setDiamonds(1250);
    auto room = std::make_shared<GameUser>(kPeople[0].id, 42, "session");
    app->gameUser = room;
    room->hid = hid;
    RoomInfo info;
    info.room_id = 2048;
    info.ante = getSeats(hid) > 6 ? 300 : 200;
    info.hid = hid;
    info.room_state = plays;
    const int count = getSeats(hid);
    for (int i = 0; i < count; ++i) {
        const Person& person = kPeople[i];
        giveFace(person.id, person.picture);
        SeatRow row;
        row.playerId = person.id;
        row.aid = person.id + 1000;
        row.nickname = person.name;
        row.icon = std::string(person.picture) + ".png";
        row.seat = i + 1;
        row.isReady = 1;
        if (i == 4 && plays) {
            row.isOut = true;
            row.role = Civilian;
        }
        info.players.push_back(row);
    }
    app->enterScene("spy/views/SpyGameScene");
    play(0.1f);
    hear(info);
    if (!plays)
        return;
    hear(party::Replay{1});
    hear(Word{LANGUAGE == "ar" ? "مظلة" : "Umbrella"});
    hear(Remaining{count - 2, 1});
    hear(Round{2});
}

void showWord(int hid)
{
    open(hid, false);
    play(0.5f);
    hear(party::Begin{party::Begin::Now, 0});
    hear(party::JudgeLine{3, {}});
    hear(Word{"Umbrella"});
    play(2.5f);
}

void describe(int count)
{
    hear(Describing{18, seats(count)});
    Platform::hideInput();
    Descriptions said;
    for (int i = 0; i < count; ++i)
        if (i != 2 && i != 4)
            said.all.push_back({kPeople[i].id, kPeople[i].says});
    hear(said);
}

void vote(int hid)
{
    const int count = getSeats(hid);
    open(hid);
    describe(count);
    hear(Descriptions{{{kPeople[2].id, kPeople[2].says}, {kPeople[4].id, kPeople[4].says}}});
    hear(party::ChatLine{7004, "In July? Really?"});
    hear(party::ChatLine{7003, "It is hot where I live!"});
    Players candidates = seats(count);
    candidates.erase(candidates.begin() + 4);
    hear(Voting{12, candidates});
    play(2.5f);
}

void letGuess(int hid)
{
    vote(hid);
    hear(Votes{{{7002, {7006}}, {7003, {7002, 7004, 7006, 7001}}}});
    hear(VotedOut{7003, Spy});
    hear(Remaining{getSeats(hid) - 2, getSeats(hid) > 6});
    play(2.5f);
    hear(Guessing{20, 7003});
    play(3);
}

void voteAfterSpeeches(int hid)
{
    open(hid);
    hear(Speaking{7006, 20});
    hear(party::ChatLine{7004, "Then it must be 3 or 6"});
    hear(party::ChatLine{7002, "Shh, she is talking!"});
    Players candidates = seats(getSeats(hid));
    candidates.erase(candidates.begin() + 4);
    hear(Voting{12, candidates});
    play(2.5f);
}

/// Has the room receive a message a moment later, so that its effect still shows when the picture is taken.
template <class Message> void hearSoon(const Message& message, float seconds = 0.2f)
{
    AppBase::getRunningScene()->run(sequence(wait(seconds), call([message] { hear(message); })));
}

Result makeResult(int winner, int count, bool isSpy)
{
    Result result;
    result.winner = winner;
    result.civilians.word = "Umbrella";
    result.spies.word = "Parasol";
    for (long long id : seats(count)) {
        const bool spy = id == (isSpy ? 7001 : 7003) || (count > 6 && id == 7008);
        (spy ? result.spies : result.civilians).players.push_back(id);
    }
    result.gold = winner == (isSpy ? Spy : Civilian) ? 400 : -200;
    result.seconds = 125;
    return result;
}

} // namespace

LOOK(spy_waiting, "spy/match/waiting")
{
    open(SixWriters, false);
    hear(party::Begin{party::Begin::Soon, 10});
    play(0.5f);
}
LOOK(spy_present, "spy/match/present")
{
    open(SixWriters, false);
    hear(party::Gift{{7003, 7001, 15, 9}});
    play(0.9f);
}
LOOK(spy_waiting_voice, "spy/match/waiting-voice")
{
    open(SixVoices, false);
    play(0.5f);
}
LOOK(spy_word, "spy/match/word")
{
    showWord(SixWriters);
}
LOOK(spy_word_voice, "spy/match/word-voice")
{
    showWord(SixVoices);
}
LOOK(spy_writing, "spy/match/writing")
{
    open(SixWriters);
    hear(Describing{18, seats(6)});
    play(0.5f);
}
LOOK(spy_describing, "spy/match/describing")
{
    open(SixWriters);
    describe(6);
    play(0.5f);
}
LOOK(spy_describing_8, "spy/match/describing-8")
{
    open(EightWriters);
    describe(8);
    hear(party::JudgeLine{3, {}});
    hear(party::ChatLine{7004, "In July? Really?"});
    hear(party::ChatLine{7006, "It is hot where I live!"});
    play(0.5f);
}
LOOK(spy_cut, "spy/match/cut")
{
    open(SixWriters);
    describe(6);
    cutLine();
}
LOOK(spy_speaking, "spy/match/speaking")
{
    open(SixVoices);
    hear(Speaking{7001, 20});
    play(3);
}
LOOK(spy_heard, "spy/match/speaking-heard")
{
    open(SixVoices);
    hear(Speaking{7001, 20});
    play(3);
    Stage::get().touchBegan(0, middleOf(*AppBase::getRunningScene()->find("btn_voice")));
}
LOOK(spy_listening, "spy/match/listening")
{
    open(EightVoices);
    hear(Speaking{7002, 20});
    hear(Speaking{7006, 20});
    play(3);
    AppBase::getRunningScene()->qelGlobalOnSpyVoiceVolume({{"8006", 20}});
    play(0.5f);
}
LOOK(spy_steps, "spy/match/steps-into-the-light")
{
    open(SixVoices);
    hear(Speaking{7006, 20});
    play(3);
    hearSoon(Speaking{7002, 20}, 0.75f); // the picture shows this player moving to where players speak
}
LOOK(spy_waiting_heard, "spy/match/waiting-heard")
{
    open(SixVoices, false);
    AppBase::getRunningScene()->qelGlobalOnSpyVoiceVolume({{"8002", 90}, {"8006", 20}});
    play(0.5f);
}
LOOK(spy_voice_vote, "spy/match/voice-vote")
{
    voteAfterSpeeches(SixVoices);
}
LOOK(spy_voice_vote_8, "spy/match/voice-vote-8")
{
    voteAfterSpeeches(EightVoices);
}
LOOK(spy_voice_voted, "spy/match/voice-voted")
{
    voteAfterSpeeches(SixVoices);
    hear(Votes{{{7003, {7001, 7002, 7004}}, {7006, {7003}}}});
    play(0.5f);
}
LOOK(spy_voice_tie, "spy/match/voice-tie")
{
    voteAfterSpeeches(SixVoices);
    hear(TieBreak{30, {7003, 7006}});
    play(2.5f);
    hear(SpeakingInTie{{7003, 20}});
    play(1);
}
LOOK(spy_voice_guess, "spy/match/voice-guess")
{
    voteAfterSpeeches(SixVoices);
    hear(VotedOut{7006, Spy});
    play(3);
    hear(Guessing{20, 7006});
    play(4);
}
LOOK(spy_vote, "spy/match/vote")
{
    vote(SixWriters);
}
LOOK(spy_vote_8, "spy/match/vote-8")
{
    vote(EightWriters);
}
LOOK(spy_voted, "spy/match/voted")
{
    vote(SixWriters);
    hear(Votes{{{7003, {7001, 7002, 7004}}, {7006, {7003}}}});
    play(0.5f);
}
LOOK(spy_tie, "spy/match/tie")
{
    vote(SixWriters);
    hear(EqualVotes{});
    play(1.8f);
    hearSoon(TieBreak{30, {7003, 7006}});
}
LOOK(spy_tie_of_three, "spy/match/tie-of-three")
{
    vote(SixWriters);
    hearSoon(TieBreak{30, {7002, 7003, 7006}});
}
LOOK(spy_tie_again, "spy/match/tie-describing")
{
    vote(SixWriters);
    hear(TieBreak{30, {7003, 7006}});
    play(2.5f);
}
LOOK(spy_accused, "spy/match/accused")
{
    vote(SixWriters);
    hear(TieBreak{30, {7001, 7006}});
    play(2.5f);
}
LOOK(spy_voice_accused, "spy/match/voice-accused")
{
    voteAfterSpeeches(SixVoices);
    hear(TieBreak{30, {7001, 7006}});
    play(2.5f);
    hear(SpeakingInTie{{7001, 20}});
    play(0.5f);
}
LOOK(spy_out, "spy/match/out")
{
    vote(SixWriters);
    hear(Votes{{{7002, {7006}}, {7003, {7002, 7004}}, {7006, {7001, 7003}}}});
    hear(VotedOut{7003, Spy});
    play(1);
}
LOOK(spy_out_civilian, "spy/match/out-civilian")
{
    vote(SixWriters);
    hear(VotedOut{7006, Civilian});
    play(1);
}
LOOK(spy_guessing, "spy/match/guessing")
{
    vote(SixWriters);
    hear(VotedOut{7001, Spy});
    play(2.5f);
    hear(Guessing{20, 7001});
    play(0.5f);
}
LOOK(spy_last_chance, "spy/match/last-chance")
{
    letGuess(SixWriters);
}
LOOK(spy_last_chance_8, "spy/match/last-chance-8")
{
    letGuess(EightWriters);
}
LOOK(spy_guess, "spy/match/guess")
{
    letGuess(SixWriters);
    hearSoon(Guess{"Umbrella", 1});
}
LOOK(spy_guess_wrong, "spy/match/guess-wrong")
{
    letGuess(SixWriters);
    hearSoon(Guess{"Sunglasses", 0});
}
LOOK(spy_result, "spy/match/result")
{
    open(SixWriters);
    hear(makeResult(Civilian, 6, false));
    hear(party::Begin{party::Begin::Soon, 10});
    play(1);
}
LOOK(spy_result_8, "spy/match/result-lost")
{
    open(EightWriters);
    hear(makeResult(Spy, 8, false));
    play(1);
}
LOOK(spy_result_spy, "spy/match/result-spy")
{
    open(SixWriters);
    hear(makeResult(Spy, 6, true));
    play(1);
}
LOOK(spy_result_caught, "spy/match/result-caught")
{
    open(SixWriters);
    hear(makeResult(Civilian, 6, true));
    play(1);
}
LOOK(spy_share, "spy/match/share")
{
    open(EightWriters);
    hear(makeResult(Spy, 8, true));
    play(1);
    tap(*AppBase::getRunningScene()->find("btn_share"));
    play(0.05f);
}
LOOK(spy_gift, "spy/match/gift")
{
    open(SixWriters);
    AppBase::getRunningScene()->add<GiftSheet>(7003, nullptr);
    play(0.5f);
}
LOOK(spy_profile, "spy/match/profile")
{
    open(SixWriters);
    const json player{{"playerId", 7003},    {"username", "سلمان"}, {"country_id", "SA"},
                      {"flower_num", 36},    {"gold", 12500},       {"spy_win", 34},
                      {"civilian_win", 128}, {"sum_count", 240},    {"icon", "lion.png"}};
    AppBase::getRunningScene()->add<Profile>(player, [] {});
    play(0.5f);
}
LOOK(spy_audience, "spy/match/audience")
{
    open(SixWriters, false);
    RoomInfo info;
    info.hid = SixWriters;
    info.room_id = 2048;
    info.ante = 200;
    for (int i = 6; i < 8; ++i)
        info.viewers.push_back({kPeople[i].id, 1, kPeople[i].name, 1, std::string(kPeople[i].picture) + ".png"});
    hear(info);
    dynamic_cast<SpyGameScene&>(*AppBase::getRunningScene()).toggleAudience();
}
