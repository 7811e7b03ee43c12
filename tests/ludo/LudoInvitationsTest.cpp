/*
 * Checks when the host app is asked to pass on a challenge or an invitation. StandInHost keeps the
 * last call as text. A test starts the announcement, answers for the host or leaves it silent,
 * moves the clock on, and then looks for a further call and at the flag in Call::current.
 */
#include "app/Call.h"
#include "app/product/ludo/views/match/RoomTexts.h"
#include "tests/support/LudoRoom.h"
#include "tests/support/StandInHost.h"

namespace ludo {

namespace {

class LudoInvitationsTest : public LudoRoom {
protected:
    StandInHost phone{StandInHost::Ios};
    Invitations invitations{*scene, enter(PrivateRoom), [this] { return invitationTo(*room); }};
    // Reading empties lastCall, so one call counts once and a second true needs a new call.
    bool asked() { return !std::exchange(phone.lastCall, "").empty(); }
};

TEST_F(LudoInvitationsTest, ABattleIsAnnouncedThreeTimesAtMost)
{
    Call::current.isBattle = true;
    invitations.challenge();
    for (int attempt = 1; attempt <= 3; ++attempt) {
        EXPECT_TRUE(asked()) << attempt;
        phone.answer({{"result", 0}});
        advance(0.3f);
    }
    EXPECT_FALSE(asked());
    EXPECT_FALSE(Call::current.isBattle);
    EXPECT_EQ(messages().size(), 1u);
}

TEST_F(LudoInvitationsTest, NobodyIsAskedIntoAMatchThatHasBegun)
{
    Call::current.isBattle = true;
    invitations.challenge();
    EXPECT_TRUE(asked());
    phone.answer({{"result", 0}});
    // The state changes before the 0.3 seconds pass, so the repetition that is due finds the match
    // begun.
    room->setRoomState(1);
    advance(0.3f);
    EXPECT_FALSE(asked());
}

TEST_F(LudoInvitationsTest, WhomTheHostNeverAnswersIsNotSentToAnotherTable)
{
    Call::current.isBattle = true;
    invitations.challenge();
    stage.show(std::make_unique<Scene>("hall"));
    advance(0);
    EXPECT_FALSE(Call::current.isBattle);
}

TEST_F(LudoInvitationsTest, TheInvitationNamesTheRoomAndWhatIsPlayed)
{
    invitations.invite();
    // The quotes carry backslashes because this JSON is itself a string inside the call.
    for (const char* part : {R"([{\"0\":\"103\"},{\"2\":99}])",
                             R"([{\"0\":\"110\"},{\"1\":\"115\"},{\"1\":\"113\"},{\"2\":100}])", "targetId"})
        EXPECT_NE(phone.lastCall.find(part), std::string::npos) << phone.lastCall;
}

} // namespace

} // namespace ludo
