/*
 * Checks what players see during a match: a draining time bar, speech bubbles, the tip of a
 * private room, a chat panel and gifts. The first fixture logs in and puts players 7001 and 7002
 * into the room; the second adds a match view with a face for both and a guest, 7003, who has no
 * seat. The tests put views on the scene, move time on with advance or wait, and then search the
 * node tree. Platform::gameId is shared state, so tests that need a certain game set it before
 * they build their views.
 */
#include "app/GameIds.h"
#include "app/utils/common/Layout.h"
#include "app/utils/views/chat/ChatPanel.h"
#include "app/utils/views/common/GameGiftAnimation.h"
#include "app/utils/views/common/LightSweep.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "app/utils/views/match/ChatBubble.h"
#include "app/utils/views/match/GiftRibbon.h"
#include "app/utils/views/match/MatchGifts.h"
#include "app/utils/views/match/PrivateRoomTip.h"
#include "app/utils/views/match/TurnRing.h"
#include "tests/support/AppTest.h"
#include "tests/support/StandInHost.h"

namespace {

class MatchViewsTest : public AppTest {
protected:
    MatchViewsTest()
    {
        logIn();
        app->gameUser = std::make_shared<BaseUser>(7001, 42, "session");
        // These two ids are sender and receiver in the gift tests; 7001 is also the user who is
        // logged in to the room.
        for (long long id : {7001, 7002}) {
            auto player = std::make_unique<BasePlayer>();
            player->playerId = id;
            player->nickname = "Player";
            app->gameUser->roomPlayers[id] = std::move(player);
        }
    }

    // Matches by dynamic_cast, so a class derived from View counts too. It tells that such a view
    // is in the tree, not that it is visible.
    template <class View> static bool shows(const Node& node)
    {
        return node.search([](const Node& child) { return dynamic_cast<const View*>(&child) != nullptr; });
    }
};

TEST_F(MatchViewsTest, ABarMayFillBeforeTheTimeRunsOut)
{
    auto* bar = scene->add<TurnRing>("#kit_bar_green.png", Progress::Kind::FromLeft, 0.5f);
    std::vector<int> seconds;
    bool ended = false;
    // 8 of 10 seconds are left, so the bar aims at 80 percent. It fills within the half second
    // given to its constructor: 40 after 0.25 seconds, 80 after 0.5.
    bar->start(
        8, 10, [&](int left) { seconds.push_back(left); }, [&] { ended = true; });
    advance(0.25f);
    EXPECT_NEAR(bar->percent(), 40, 1);
    advance(0.25f);
    EXPECT_NEAR(bar->percent(), 80, 1);
    // Filling is part of the 8 seconds, so draining has 7.5. Half of that, 3.75 seconds, brings 80
    // down to 40; a bar that simply showed the time left would stand at 37.5.
    advance(3.75f);
    EXPECT_NEAR(bar->percent(), 40, 1);
    EXPECT_FALSE(ended);
    advance(4);
    EXPECT_TRUE(ended);
    // A number is reported when the count reaches it: the 8 at the start is not told, the 0 at the
    // end is.
    EXPECT_EQ(seconds, (std::vector<int>{7, 6, 5, 4, 3, 2, 1, 0}));
}

TEST_F(MatchViewsTest, TheBubblesOfAllGamesShowWhateverIsSaid)
{
    for (const char* layout :
         {"layout/baloot/Bubble.csb", "layout/yahtzee/Node_Chat.csb", "layout/ludo/ChatBubble.csb"}) {
        Node& node = *scene->add(Layout::loadNode(layout));
        const Node& back = *node.find("send_bg");
        ChatBubble bubble(node, {0, -100}, false);
        ChatMessage message;
        // One bubble shows three types in turn, so the part used by the previous message has to
        // disappear when the next one comes.
        for (const auto& [type, part] :
             {std::pair(ChatMessage::Text, "chat_ttf"), std::pair(ChatMessage::Emotion, "chat_image"),
              std::pair(ChatMessage::Voice, "voice_time")}) {
            message.type = type;
            message.message = "1";
            bubble.show(message, false);
            advance(0.5f);
            for (const char* any : {"chat_ttf", "chat_image", "voice_time"})
                EXPECT_EQ(back.find(any)->visibleOnStage(), std::string(any) == part) << layout;
        }
        bubble.say("PASS", 3);
        EXPECT_EQ(back.find<Label>("chat_ttf")->text(), "PASS");
        // 2.9 and then 0.2 seconds step across the limit of 3. The messages shown before must not
        // end this one early.
        advance(2.9f);
        EXPECT_TRUE(node.visible());
        advance(0.2f);
        EXPECT_FALSE(node.visible());
        bubble.say("PASS", 3);
        // Hiding takes effect at once, although the 3 seconds have hardly begun.
        bubble.hide();
        EXPECT_FALSE(node.visible());
        node.remove();
    }
}

TEST_F(MatchViewsTest, TheLightLiesOnTheButtonToPressNext)
{
    auto* tip = scene->add<PrivateRoomTip>("layout/ludo/Layer_Ludo_Private_Room_Tip.csb");
    const Node& start = *tip->find("btn_start");
    int started = 0;
    tip->onStart = [&] { ++started; };
    // Without a text for start the button stays hidden, and the message takes its place as the
    // thing to read.
    PrivateRoomTip::Room room{12345, "Room", "Wait"};
    tip->show(room);
    EXPECT_FALSE(start.visible());
    EXPECT_EQ(tip->find<Label>("text_msg")->text(), "Wait");
    room.start = "START";
    tip->show(room);
    EXPECT_FALSE(shows<LightSweep>(start));
    tap(&start);
    EXPECT_EQ(started, 0);
    // A visible button is not yet a working one: the light and the reaction to a tap both wait for
    // isReady.
    room.isReady = true;
    tip->show(room);
    EXPECT_TRUE(shows<LightSweep>(start));
    tap(&start);
    // The second tap must not start the game again, so the count stays at 1.
    tap(&start);
    EXPECT_EQ(started, 1);

    room.isReady = false;
    room.invite = "INVITE";
    for (const char* layout :
         {"layout/baloot/Node_Baloot_Private_Room_Tip.csb", "layout/yahtzee/Node_Yahtzee_Friends_Game_Wait.csb"}) {
        tip = scene->add<PrivateRoomTip>(layout);
        tip->show(room);
        EXPECT_TRUE(shows<LightSweep>(*tip->find("btn_invite")));
        EXPECT_EQ(tip->find<Label>("text_code")->text(), "12345");
    }
}

TEST_F(MatchViewsTest, TheDiceGamesChatHasTwoPages)
{
    Platform::gameId = GAME_YAHTZEE_ID;
    Node* button = scene->add<Node>();
    // The Ref turns empty when the panel leaves the scene, which is how the test sees that it has
    // closed. A plain pointer would dangle here.
    Ref<Node> panel = scene->add<ChatPanel>(*button, "layout/yahtzee/Layer_Yahtzee_chat.csb", nullptr);
    EXPECT_FALSE(panel->find("item_15")->visibleOnStage());
    tap(panel->find("btn_emoji"));
    EXPECT_FALSE(panel->find("edix_bg")->visibleOnStage());
    // Choosing an item closes the panel just as the close button does, so the second half needs a
    // new one.
    tap(panel->find("item_15"));
    EXPECT_FALSE(panel);
    panel = scene->add<ChatPanel>(*button, "layout/yahtzee/Layer_Yahtzee_chat.csb", nullptr);
    tap(panel->find("btn_close"));
    EXPECT_FALSE(panel);
}

TEST_F(MatchViewsTest, GiftsMayWaitForTheirPayment)
{
    StandInHost phone(StandInHost::Ios);
    for (int game : {GAME_GUESS_ID, GAME_YAHTZEE_ID}) {
        Platform::gameId = game;
        app->userData->setGold(5000);
        int announced = 0;
        MatchGifts::Manner manner;
        // Nobody has a seat here; the ribbon and the animation must appear all the same.
        manner.seatOf = [](long long) { return std::nullopt; };
        manner.announce = [&](const GivenGift&) { ++announced; };
        // One game holds the ribbon back and leaves the gold alone until the payment is confirmed;
        // the other shows it and takes the price at once. Two gifts cost 1000, so 5000 becomes
        // 4000.
        const bool isPaidFirst = game == GAME_GUESS_ID;
        auto* match = scene->add<ViewBase>();
        MatchGifts gifts(*match, manner);
        gifts.give({7001, 7002, GiftStyle::current().gifts()[0].id, 2});
        EXPECT_EQ(shows<GiftRibbon>(*match), !isPaidFirst);
        EXPECT_EQ(app->userData->getGold(), isPaidFirst ? 5000 : 4000);
        EXPECT_EQ(announced, 0);
        // Both ways meet here: a gift is announced to others after the payment succeeds, even if
        // its ribbon was already up.
        phone.answer({{"params", R"({"result":1,"gold":4000,"diamond":0})"}});
        EXPECT_EQ(announced, 1);
        EXPECT_TRUE(shows<GiftRibbon>(*match));
        EXPECT_TRUE(shows<GameGiftAnimation>(*match));
        gifts.give({7001, 7002, GiftStyle::current().gifts()[0].id, 2});
        // The account's answer is supplied before the refusal arrives. Gold taken in advance must
        // then return to 4000, and announced stays at 1.
        answer({{{"code", 200}, {"account", {{"gold", 4000}}}}});
        phone.answer({{"params", R"({"result":0})"}});
        EXPECT_EQ(announced, 1);
        EXPECT_TRUE(wait([] { return app->userData->getGold() == 4000; })) << "what a refused gift costs comes back";
        match->remove();
    }
}

/// A match with three faces, for gifts that come from the server.
class GiftMomentTest : public MatchViewsTest {
protected:
    GiftMomentTest()
    {
        Platform::gameId = GAME_YAHTZEE_ID;
        auto player = std::make_unique<BasePlayer>();
        player->playerId = 7003;
        player->nickname = "Guest";
        app->gameUser->roomPlayers[7003] = std::move(player);
        MatchGifts::Manner manner;
        // The guest has no place to fly to or from. Other ids need their face in the map before a
        // gift is shown, since the lookup reads its position straight away.
        manner.seatOf = [this](long long playerId) -> std::optional<MatchGifts::Seat> {
            if (playerId == 7003) // looks on
                return std::nullopt;
            return MatchGifts::Seat{faces[playerId]->position(), faces[playerId]};
        };
        for (long long id : {7001, 7002}) {
            faces[id] = match->add<Node>();
            // 7001 stands at x 200 and 7002 at x 400, so a gift has a distance to cover.
            faces[id]->setPosition(float(id % 10) * 200, 600);
        }
        gifts.emplace(*match, manner);
    }

    // Goes straight to show, as for a gift reported by the server, so no payment is involved.
    void give(long long sender, long long receiver, int gift = 12, int count = 1)
    {
        gifts->show({sender, receiver, gift, count});
    }
    // Looks at direct children of match and returns their counts, such as "x9", so a test can
    // check both how many ribbons there are and what they say.
    std::vector<std::string> ribbons() const
    {
        std::vector<std::string> found;
        for (const Node* child : match->children())
            if (dynamic_cast<const GiftRibbon*>(child))
                found.push_back(child->find<Label>("number")->text());
        return found;
    }
    // The effects add children to match and take them away again. When the two faces alone are
    // left, nothing is playing.
    bool isOver() const { return match->childCount() == faces.size(); }

    // These initialisers run before the constructor's body, which needs match. Members are
    // destroyed in reverse order, so gifts goes before the faces that its seatOf reads.
    ViewBase* match = scene->add<ViewBase>();
    std::map<long long, Ref<Node>> faces;
    std::optional<MatchGifts> gifts;
};

TEST_F(GiftMomentTest, TheReceiverIsGladWhenTheGiftHasArrived)
{
    const Vec2 rests = faces[7002]->position();
    give(7001, 7002);
    // The gift is still flying, so the receiver must not move yet. Afterwards the face hops up and
    // has to return exactly to where it rested.
    advance(0.7f);
    EXPECT_EQ(faces[7002]->position(), rests);
    EXPECT_TRUE(wait([&] { return faces[7002]->position().y > rests.y; }));
    EXPECT_TRUE(wait([&] { return shows<Puppet>(*match); })) << "hearts rise";
    advance(3);
    EXPECT_EQ(faces[7002]->position(), rests);
    EXPECT_TRUE(wait([&] { return isOver(); }));
}

TEST_F(GiftMomentTest, GiftsThatComeTogetherFollowEachOtherOnOneRibbon)
{
    using Ribbons = std::vector<std::string>;
    for (int i = 0; i < 10; ++i)
        give(7001, 7002);
    EXPECT_EQ(ribbons(), Ribbons{"x1"});
    // The first gift is shown alone as it arrives; the nine that wait behind it are merged into
    // one.
    advance(1.1f);
    EXPECT_EQ(ribbons(), Ribbons{"x9"}) << "equal gifts are told together";
    advance(5);
    EXPECT_TRUE(wait([&] { return isOver(); }));

    const std::vector<int> kinds{12, 13, 14, 15, 16};
    // Five kinds times four pairs make twenty gifts, no two alike, so none can be merged. Two of
    // the pairs include the guest without a seat.
    for (const int gift : kinds)
        for (const auto& [sender, receiver] : {std::pair(7001, 7002), {7002, 7001}, {7001, 7003}, {7003, 7002}})
            give(sender, receiver, gift);
    // Checks at every tenth of a second for 14 seconds that ribbons never overlap.
    for (int i = 0; i < 140; ++i) {
        advance(0.1f);
        EXPECT_LE(ribbons().size(), 1u);
    }
    EXPECT_TRUE(wait([&] { return isOver(); })) << "twenty different gifts take little time";
}

TEST_F(GiftMomentTest, WhoeverLeavesOrGivesToThemselvesLeavesNothingBehind)
{
    give(7001, 7001);
    give(7001, 7002);
    give(7003, 7001);
    advance(1.2f); // the second gift is on its way
    // This takes away the receiver of the gift in flight and the sender of the one still waiting.
    // Their face nodes stay, so isOver still expects two children.
    app->gameUser->roomPlayers.erase(7002);
    app->gameUser->roomPlayers.erase(7003);
    advance(6);
    EXPECT_TRUE(wait([&] { return isOver(); }));
}

} // namespace
