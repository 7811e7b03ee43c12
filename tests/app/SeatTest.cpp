#include "app/utils/seats/Seat.h"
#include "app/product/ludo/model/GameUser.h"
#include "support/AppTest.h"

#include <sstream>

namespace {

// Numbers the heartbeats it sends and counts those answered: beat 3 is answered once answers_ has
// reached 3.
class StoryLine : public RoomLine {
public:
    std::vector<int> said;

    void connect(const std::string&, int) override { reconnect(); }
    bool isConnected() const override { return isConnected_; }
    void send(int command, json, AfterLoss, Haste) override { said.push_back(command); }
    int beat(Haste) override { return ++beats_; }
    bool isAnswered(int beat) const override { return beat <= answers_; }
    void hold(std::set<int>) override {}
    void release() override {}
    bool reconnect() override
    {
        isConnected_ = true;
        // Beats lost with the old connection count as answered, so only one sent from now on can
        // be found unanswered.
        answers_ = beats_;
        logIn_();
        return true;
    }
    void pause() override { isConnected_ = false; }
    void close() override { isConnected_ = false; }

    void hear(int command, const json& data)
    {
        answers_ += command == TcpFrame::Heartbeat;
        hear_(command, data);
    }
    /// Breaks the line. If a view shows the room, the line connects again at once.
    void breakOff()
    {
        isConnected_ = false;
        // Behind a view, the line logs in again by itself, so "cut:1" shows the login at once.
        // When hidden it only reports the loss, and the login has to come from the seat during a
        // later wait, as in "cut 0:1".
        isHidden() ? lose_() : void(reconnect());
    }

private:
    bool isConnected_ = true;
    int beats_ = 0, answers_ = 0;
};

/// What happens to a seat, event by event. "60" lets 60 seconds pass. "leave:41" says that the player leaves, and that
/// the client must then send command 41, the farewell. Command 1 is the login.
struct Story {
    const char* about;
    const char* events;
    // Out: the seat is over. There: the player stays. Led: the player stays and is owed a way back
    // to the match. Open: the seat is not over and the player's wish is still something other than
    // staying.
    enum End { Out, There, Led, Open } end;

    friend void PrintTo(const Story& story, std::ostream* out) { *out << story.about; }
};

class SeatTest : public AppTest, public testing::WithParamInterface<Story> {
protected:
    SeatTest()
    {
        logIn();
        room->room_id = 55;
        // Must be set before reconnect(), which calls it. The login this sends is then cleared, so
        // that it is not charged to the first event.
        line->onConnected([this] { room->logIn(true); });
        line->reconnect();
        line->said.clear();
    }
    // A word that is none of these events is taken as a number of seconds. A misspelt one makes
    // std::stod throw instead of passing unnoticed.
    void happen(const std::string& event)
    {
        if (event == "waits" || event == "runs")
            tell(event == "runs");
        else if (event == "echo")
            line->hear(TcpFrame::Heartbeat, json::object());
        else if (event == "out")
            line->hear(42, {7001, 0});
        else if (event == "cut")
            line->breakOff();
        else if (event == "hide")
            seat.hide();
        else if (event == "leave" || event == "yes")
            seat.want(event == "leave" ? Seat::Leave : Seat::GiveUp);
        else if (event == "named" || event == "unnamed")
            answerDoubt(event == "named");
        else if (event == "login")
            seat.hangUpDuring(login = std::make_shared<bool>());
        else if (event == "over")
            login.reset();
        else
            wait(std::stod(event));
    }
    // Answers the login, then describes room 55 with player 7001 in it. The sixth value says
    // whether the match runs.
    void tell(bool runs)
    {
        line->hear(1, {0});
        line->hear(2, json::parse("[5,55,4,1,500," + std::to_string(int(runs)) +
                                  R"(,4,[2],0,0,[[7001,"me",1,1,"",[],[],[],0,[],1,0,0,0,42]]])"));
    }
    void answerDoubt(bool isNamed)
    {
        EXPECT_TRUE(seat.isInDoubt());
        seat.endDoubt(isNamed);
    }
    // Time passes in steps of 0.25 s, with an update of the seat after each. The end is included,
    // so "0" still makes one step, and "3" makes 13.
    void wait(double seconds)
    {
        constexpr float kLook = 0.25f;
        for (double waited = 0; waited <= seconds; waited += kLook) {
            advance(kLook);
            seat.update();
        }
    }
    std::string said()
    {
        std::string all;
        for (const int command : std::exchange(line->said, {}))
            all += ":" + std::to_string(command);
        return all;
    }

    const std::shared_ptr<StoryLine> line = std::make_shared<StoryLine>();
    // The order of these members matters: the room takes the line, and the seat takes the room.
    const std::shared_ptr<ludo::GameUser> room = std::make_shared<ludo::GameUser>(7001, 42, "session", line);
    Seat seat{room, {7001, GAME_LUDO_ID, {1, 55}, 4, "here", 1}};
    std::shared_ptr<void> login; // exists while the player logs in to the web server
};

TEST_P(SeatTest, SaysWhatThePlayerWants)
{
    std::istringstream events(GetParam().events);
    for (std::string event; events >> event;) {
        // For "leave:41" the name is "leave", and the commands sent must add ":41" again. An event
        // without a colon expects silence: a stray login after "waits" would give "waits:1" and
        // fail.
        const std::string name = event.substr(0, event.find(':'));
        happen(name);
        EXPECT_EQ(name + said(), event);
    }
    EXPECT_EQ(seat.isOver(), GetParam().end == Story::Out);
    EXPECT_EQ(seat.isOwed(), GetParam().end == Story::Led);
    // Tells There and Led, where the player stays, from Open, where a wish to leave or give up is
    // still pending.
    EXPECT_EQ(!seat.isOver() && seat.wish() == Seat::Stay, GetParam().end == Story::There || seat.isOwed());
}

// Pairs of stories differ in one event. After "leave:41", an "echo" and 3 seconds end the seat
// even without "out", while 3 silent seconds on a hidden line bring a new login instead. The last
// story lets the server hang up again and again: the waits before each login double from 2 to 128
// seconds, and the seat is over once it is no longer named.
INSTANTIATE_TEST_SUITE_P(
    , SeatTest,
    testing::Values(
        Story{"the server answers", "waits leave:41 out", Story::Out},
        Story{"it only hears", "waits leave:41 echo 3", Story::Out},
        Story{"it has yet to tell how far the match is", "leave waits:41 out", Story::Out},
        Story{"the match begins as the player leaves", "waits leave:41 runs echo 9", Story::There},
        Story{"the match begins as the player leaves, and is then given up", "waits leave:41 runs echo 9 yes:41 out",
              Story::Out},
        Story{"the first answer is not that to the second word", "waits leave:41 runs yes:41 echo 3:1", Story::Open},
        Story{"a YES in the second of the stakes is passed over", "runs yes:41 echo 3:41 out", Story::Out},
        Story{"or has no answer", "runs yes:41 echo 3:41 echo 3", Story::Out},
        Story{"the line breaks behind the farewell", "waits leave:41 cut:1 waits:41 out", Story::Out},
        Story{"and meanwhile the match begins", "waits leave:41 hide cut 0:1 runs", Story::Led},
        Story{"the line dies without a word", "waits leave:41 hide 3:1 waits:41 out", Story::Out},
        Story{"the line was idle for a minute before", "waits hide 60 leave:1 waits:41 out", Story::Out},
        Story{
            "after a server has hung up twice, it is called only while it may keep the seat",
            "waits leave:41 hide cut 0:1 waits:41 cut 2:1 waits:41 cut 4 named:1 waits:41 cut 8 unnamed 16 unnamed 99",
            Story::Open},
        Story{"a login ends while the match shows", "runs login 9 over 1:1", Story::There},
        Story{"a login has led to the hall", "runs login hide over 9", Story::There},
        Story{"the player is to be led back, and logs in elsewhere",
              "waits leave:41 hide cut 0:1 runs login 9 over 1:1 runs", Story::Led},
        Story{"one that never comes back is forgotten in the end",
              "waits hide leave:1 cut 0:1 cut 2:1 cut 4:1 cut 8:1 cut 16:1 cut 32:1 cut 64:1 cut 128:1 cut 256 unnamed",
              Story::Out}));

} // namespace
