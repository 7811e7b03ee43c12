/*
 * Checks the parts shared by party games: a room that follows its players and viewers, the reading
 * of messages, a countdown and a chat with a judge. The fixture makes a small room the current
 * user and feeds it JSON directly through dataDispatch, with no server. Room messages update the
 * same player objects one after another, so the order of the hear calls matters within a test.
 */
#include "app/utils/models/PartyRoom.h"
#include "app/utils/network/DirectLine.h"
#include "app/utils/views/party/JudgeChat.h"
#include "app/utils/views/party/StageClock.h"
#include "support/AppTest.h"

namespace party {

namespace {

struct SmallPartyInfo : RoomHead {
    std::vector<SeatRow> seats;
    std::vector<PersonRow> viewers;
    // The order of this tuple is the order of values in the message: those of the head, then
    // seats, then viewers. std::tie refers to the fields themselves, so reading fills them.
    auto entries() { return std::tuple_cat(RoomHead::entries(), std::tie(seats, viewers)); }
};

/// A room with players and viewers. `isComplete` says whether its next list of seats is complete: then a player missing
/// from it has left, otherwise they keep the seat until somebody else has it.
class SmallPartyRoom : public PartyRoom {
public:
    SmallPartyRoom() : PartyRoom(7001, 42, "session", std::make_shared<DirectLine>(DirectLine::Pulse{15, 50}))
    {
        inTurn<SmallPartyInfo>([this](const SmallPartyInfo& info) {
            takeRoom(info);
            // The flag holds for one list: exchange reads it and resets it to false. The first
            // list is therefore complete, later ones are not unless a test sets it again.
            takeSeats<PartyPlayer>(info.seats, std::exchange(isComplete, false));
            takeViewers<PartyPlayer>(info.viewers);
        });
    }
    bool isComplete = true;
};

class PartyTest : public AppTest {
protected:
    // Both pointers share one room; the second keeps its own type, so tests can reach isComplete.
    PartyTest() { app->gameUser = room = std::make_shared<SmallPartyRoom>(); }
    void hear(const std::string& command, const std::string& data)
    {
        room->dataDispatch(std::stoi(command), json::parse(data));
    }
    // Joins name and seat number, so "A1B4" means A on seat 1 and B on seat 4.
    std::string seated() const
    {
        std::string names;
        for (const auto& [id, player] : room->roomPlayers)
            names += player->nickname + std::to_string(player->seatId);
        return names;
    }

    std::shared_ptr<SmallPartyRoom> room;
};

TEST_F(PartyTest, ARoomKnowsWhoSitsAndWhoLooksOn)
{
    const std::string head = "[8, 99, 27, 500, 1, 7002, 2, 30, 60, 7003, ";
    hear("2", head + R"([[7001, 42, "A", 1, "a.png", 1, 1], [7002, 43, "B", 2, "", 4, 1]], [[7003, 44, "C", 2, ""]]])");
    EXPECT_EQ(seated(), "A1B4");
    EXPECT_EQ(room->greetNewcomer(), 7003);
    EXPECT_EQ(room->getViewerInfo(7003)->nickname, "C");
    EXPECT_EQ(room->getViewerInfo(7001), nullptr);

    const Ref<PartyPlayer> own = room->getPlayerInfo(7001);
    // A moves to seat 2, C turns from viewer to player on seat 3, and B is not mentioned. The
    // player is updated in place, so the Ref taken before stays valid.
    hear("2", head + R"([[7001, 42, "A", 1, "", 2, 0], [7003, 44, "C", 2, "", 3, 1]], []])");
    EXPECT_EQ(seated(), "A2B4C3") << "who is missing keeps the seat";
    EXPECT_TRUE(own && !own->isReady) << "a seat refers to the same player";
    EXPECT_EQ(own->player_icon, "a.png");
    // D takes seat 4 and so pushes B out; A and C are missing from the list but keep their seats.
    hear("2", head + R"([[7004, 45, "D", 2, "", 4, 1]], []])");
    EXPECT_EQ(seated(), "A2C3D4") << "until somebody else has it";
    room->isComplete = true;
    // This message ends after the seats; the list of viewers may be left out.
    hear("2", head + R"([[7001, 42, "A", 1, "", 2, 1]]])");
    EXPECT_EQ(seated(), "A2");
}

TEST_F(PartyTest, MessagesComeInAllTheirForms)
{
    // The values may stand in a list of their own or directly behind the code. In the last form
    // the 1 after the list is not one of them, so id(4) is 0, as for any index past the end.
    for (const char* form :
         {"[6, [\"word\", 3, 7002, 5]]", "[6, \"word\", 3, 7002, 5]", "[6, [\"word\", 3, 7002, 5], 1]"}) {
        const JudgeLine line = JudgeLine::read(json::parse(form));
        EXPECT_EQ(line.code, 6);
        EXPECT_EQ(line.text(0), "word");
        EXPECT_EQ(line.id(2), 7002);
        EXPECT_EQ(line.id(4), 0);
    }
    EXPECT_EQ(Begin::read(3).state, 3);
    EXPECT_EQ(Begin::read({0, 10}).seconds, 10);
    // Missing seconds stay empty, which differs from a given 0.
    EXPECT_EQ(Begin::read(json{4}).seconds, std::nullopt);
    // A single value may come bare or in a list.
    hear("40", "17");
    EXPECT_EQ(room->entry_id, 17);
    hear("40", "[18]");
    EXPECT_EQ(room->entry_id, 18);
}

TEST_F(PartyTest, TheClockCountsWholeSecondsAndIsNotStoppedByNothing)
{
    std::vector<int> heard;
    auto* label = scene->add<Label>("", 20);
    StageClock clock(*label, [&](int left) { heard.push_back(left); });
    EXPECT_EQ(label->text(), "--");
    // Parts of a second are rounded up: 2.5 shows as 3, and 1.9 as 2 after 0.6 seconds.
    clock.start(2.5);
    EXPECT_EQ(label->text(), "3");
    advance(0.6f);
    EXPECT_EQ(label->text(), "2");
    // A start with no time is ignored, so the running count goes on from 1.9 to 0.9, shown as 1.
    clock.start(0);
    advance(1);
    EXPECT_EQ(label->text(), "1");
    advance(1);
    EXPECT_EQ(label->text(), "--");
    EXPECT_EQ(heard, (std::vector{2, 1, 0}));
}

TEST_F(PartyTest, TheJudgeSaysItAgainInANewLanguage)
{
    auto* chat = scene->add<JudgeChat>(Size{600, 400}, "");
    // The judge's line is a function, not a text, so the chat can call it again when the language
    // changes.
    chat->judge([] { return LANGUAGE == "ar" ? "Marhaba" : "Welcome"; });
    chat->judge([] { return ""; });
    chat->say({ChatMessage::Text, 7001, "hello"});
    const auto shows = [&](const std::string& text) {
        return chat->search([&](const Node& node) {
            const auto* label = dynamic_cast<const Label*>(&node);
            return label && label->text() == text;
        }) != nullptr;
    };
    EXPECT_TRUE(shows("Welcome") && shows("hello"));
    LANGUAGE = "ar";
    GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE);
    EXPECT_TRUE(shows("Marhaba"));
    // The change rebuilds the judge's lines and drops what players said.
    EXPECT_FALSE(shows("hello") || shows("Welcome"));
    chat->clear();
    EXPECT_TRUE(shows("Marhaba")) << "nobody has read it yet";
    // Once the line has been up for a while, clear may remove it. The event that follows proves it
    // is forgotten, not just hidden.
    advance(3);
    chat->clear();
    GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE);
    EXPECT_FALSE(shows("Marhaba"));
}

} // namespace

} // namespace party
