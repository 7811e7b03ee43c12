/*
 * Builds match results by hand and checks what the result layer and the share card make of them.
 * row() and solo() make the data, enter() gives the room, and lineOf() and textOf() read back what
 * is shown. The kind of room matters as much as the result: the same rows look different online,
 * in a team match and on one device. The sharing tests follow a card from the tap on the button to
 * the answer of the host, and need draw() before a picture can be taken.
 */
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/product/ludo/views/result/LudoShareView.h"
#include "app/utils/seats/Seats.h"
#include "engine/ui/Button.h"
#include "tests/support/ListeningGuide.h"
#include "tests/support/LudoRoom.h"
#include "tests/support/Screen.h"
#include "tests/support/StandInHost.h"
#include "tests/support/TemporaryFiles.h"

namespace ludo {

namespace {

class LudoResultTest : public LudoRoom {
protected:
    // The captures equal the place, so a line such as "2/9" also shows which row it came from. The
    // time of 725 seconds is 12 minutes and 5 seconds.
    static ResultRow row(long long player, int place, long long coins = 0)
    {
        ResultRow row;
        row.player_id = player;
        row.playerName = "P" + std::to_string(player);
        row.idx = place;
        row.count = coins;
        row.kill = place;
        row.killed = 9;
        row.time = 725;
        return row;
    }
    // The ranking is a list of groups. Without teams, the players share a single group; a team
    // match has one group for each team.
    static Result solo(std::vector<ResultRow> rows)
    {
        Result result;
        result.resultType = 1;
        result.ranking = {std::move(rows)};
        return result;
    }
    // Joins the labels that can be seen, each followed by a space. Hidden labels leave no trace,
    // so a row that is not shown gives an empty string. The named row must exist, even if hidden.
    static std::string lineOf(const Node& view, const std::string& name)
    {
        const Node& row = *view.find(name);
        std::string line;
        for (const char* part : {"name", "kill_ttf", "count"})
            if (const Node* label = row.find(part); label->visibleOnStage())
                line += textOf(row, part) + " ";
        return line;
    }
    // The layer opens the card by itself and returns no pointer to it, so it is searched for by
    // its type.
    static Node* cardOf(const Node& view)
    {
        return view.search([](const Node& node) { return dynamic_cast<const ShareCard*>(&node); });
    }
    /// Draws the stage. Only then can the result take the picture that the player shares.
    void draw() { screen().picture(stage); }

    TemporaryFiles files;
};

TEST_F(LudoResultTest, ShowsTheRankingAndLeadsToTheLobby)
{
    // The rows come in the order 2, 1, 3 and must be shown by place. Coins of 0 leave the label
    // out, and 12345 is shortened to 12.3 K.
    auto* view = scene->add<LudoResultLayer>(enter(), solo({row(7002, 2, 100), row(7001, 1, 12345), row(7777, 3)}));
    advance(1);
    EXPECT_EQ(lineOf(*view, "player_1"), "P7001 1/9 12.3 K ");
    EXPECT_EQ(lineOf(*view, "player_2"), "P7002 2/9 100 ");
    EXPECT_EQ(lineOf(*view, "player_3"), "P7777 3/9 ") << "no longer in the room";
    EXPECT_EQ(lineOf(*view, "player_4"), "");
    EXPECT_EQ(view->find("player_1")->find("name")->color(), view->find("player_2")->find("name")->color());
    EXPECT_EQ(textOf(*view, "time_nums"), "Time 00:12:05");

    int left = 0;
    view->onLobby = [&] { ++left; };
    // A tap in the corner must not count as leaving: the counter is 1 after both taps. The layer
    // only calls onLobby and stays on the scene.
    tap({5, 5});
    tap(view->find("btn_lobby"));
    EXPECT_EQ(left, 1);
    EXPECT_EQ(view->parent(), scene);
}

TEST_F(LudoResultTest, WhoHasLeftIsNamed)
{
    GameUser& room = enter();
    // Set before the layer is built. The word LEFT then stands where the coins would be.
    room.getPlayerInfo(7002)->isOffLine = true;
    auto* view = scene->add<LudoResultLayer>(room, solo({row(7001, 1, 200), row(7002, 2)}));
    advance(1);
    EXPECT_EQ(lineOf(*view, "player_2"), "P7002 2/9 LEFT ");
}

TEST_F(LudoResultTest, WhoHasGivenUpIsNotAskedToShowIt)
{
    app->userData->setGuide(52);
    for (const bool hasGivenUp : {false, true}) {
        // A new guide for each round, so that offers of the first round are not found in the
        // second. The view is removed before the guide goes out of scope.
        ListeningGuide guide;
        GameUser& room = enter();
        if (hasGivenUp)
            app->seats->leave(room, Seat::GiveUp);
        auto* view = scene->add<LudoResultLayer>(room, solo({row(7002, 1, 200), row(7001, 2)}));
        // Nothing is offered after 5 seconds, and the hint has come after 5 + 2 = 7, unless the
        // player has given up.
        advance(5);
        EXPECT_EQ(guide.offered, std::vector<int>()) << "the result can be read first";
        advance(2);
        EXPECT_EQ(guide.offered, hasGivenUp ? std::vector<int>() : std::vector<int>{ShareHint});
        view->remove();
    }
}

TEST_F(LudoResultTest, AMatchOnOneDeviceCountsNothingUnlessItIsTheTutorials)
{
    // Despite its name, isOffline holds one of several kinds. Here the rows keep the order in
    // which they are given, so 7002 comes first with place 2; online they would be sorted.
    for (int kind : {Result::Online, Result::Removal, Result::Tutorial}) {
        Result result = solo({row(7002, 2, 100), row(7001, 1, 100)});
        result.isOffline = kind;
        auto* view = scene->add<LudoResultLayer>(enter<GameUserOffline>(PassAndPlay), result);
        advance(1);
        const bool counts = kind == Result::Tutorial;
        EXPECT_EQ(lineOf(*view, "player_1"), counts ? "P7002 2/9 100 " : "P7002 ") << "in the order of the scene";
        EXPECT_EQ(view->find("time_nums")->visible(), counts);
        EXPECT_EQ(view->find<Button>("btn_lobby")->title().text(), kind == Result::Removal ? "HOME" : "LOBBY");
        view->remove();
    }
}

TEST_F(LudoResultTest, ATeamHasTheLetterOfItsSeats)
{
    Result result;
    result.isTeam = true;
    // The first group fills the win rows and the second the fail rows, so win_player2 is the
    // second player of the first group, 7004.
    result.ranking = {{row(7002, 1, 200), row(7004, 1, 200)}, {row(7001, 2), row(7003, 2)}};
    auto* view = scene->add<LudoResultLayer>(enter(TeamUp, 2), result);
    advance(1);
    EXPECT_EQ(textOf(*view, "ttf_title"), "GOOD GAME!");
    EXPECT_EQ(textOf(*view, "team"), "TEAM A");
    EXPECT_EQ(lineOf(*view, "win_player2"), "P7004 1/9 200 ");
    EXPECT_EQ(textOf(*view->find("fail_player1"), "ttf_1"), "B");
    EXPECT_EQ(lineOf(*view, "fail_player2"), "P7003 2/9 ");
}

TEST_F(LudoResultTest, ANameIsCutOnlyWhereThereIsNoRoom)
{
    ResultRow player = row(7001, 1);
    player.playerName = "Sir Reginald Fox";
    const Node& card = *scene->add<LudoShareView>(enter(), solo({player}));
    EXPECT_EQ(textOf(card, "name_ttf"), player.playerName);
    // On one device the row shows no captures, which leaves room for the whole name.
    const Node& atHome = *scene->add<LudoResultLayer>(enter<GameUserOffline>(PassAndPlay), solo({player}));
    EXPECT_EQ(textOf(*atHome.find("player_1"), "name"), player.playerName);

    const Node& line = *scene->add<LudoResultLayer>(enter(), solo({player}))->find("player_1");
    const Node& name = *line.find("name");
    const Node& captures = *line.find("kill_ttf");
    // Only the beginning is compared, since where the cut falls depends on the width of the
    // letters.
    EXPECT_EQ(textOf(line, "name").substr(0, 6), "Sir Re");
    // The name is measured from its left edge and the captures from their middle, hence the half
    // width. The two must not touch.
    EXPECT_LT(name.position().x + name.size().width, captures.position().x - captures.size().width / 2);
}

TEST_F(LudoResultTest, OnePictureIsTakenHoweverOftenItIsShared)
{
    StandInHost phone(StandInHost::Ios);
    auto* view = scene->add<LudoResultLayer>(enter(), solo({row(7001, 1)}));
    advance(1);
    for (int time = 0; time < 2; ++time) {
        phone.lastCall = "";
        tap(view->find("btn_share"));
        const Ref<Node> card = cardOf(*view);
        ASSERT_TRUE(card);
        advance(0.2f);
        // Drawn in the first round only. The second must share the picture that already exists.
        if (time == 0)
            draw();
        EXPECT_TRUE(eventually([&] {
            // Lets the stage work without moving its clock, so that waiting here does not use up
            // the card's time.
            stage.advance(0);
            return phone.lastCall.find("shareToMoments") == 0;
        }));
        EXPECT_NE(phone.lastCall.find("ludoshare.png"), std::string::npos);
        // A tap this early does not close the card, and neither do the 8 seconds after it; the
        // answer of the host does.
        tap(view->find("btn_lobby"));
        advance(8);
        EXPECT_TRUE(card) << "it waits for the host";
        phone.answer({{"result", 0}});
        EXPECT_FALSE(card);
        // Marks the file. If the second round took a new picture, this text would be overwritten.
        Files::write("ludoshare.png", "the first");
    }
    EXPECT_EQ(Files::read("ludoshare.png"), "the first");
    tap(view->find("btn_share"));
    const Ref<Node> card = cardOf(*view);
    advance(4);
    // After four seconds without an answer, the same tap does close the card.
    tap(view->find("btn_lobby"));
    EXPECT_FALSE(card) << "this time the host does not answer";
    // The picture lives as long as the layer and is deleted with it.
    view->remove();
    EXPECT_FALSE(Files::exists("ludoshare.png"));
}

TEST_F(LudoResultTest, ACardThatCannotBeTakenGoesAway)
{
    auto* view = scene->add<LudoResultLayer>(enter(), solo({row(7001, 1)}));
    advance(1);
    // The second round shows that a failed attempt leaves the button usable.
    for (int time = 0; time < 2; ++time) {
        tap(view->find("btn_share"));
        const Ref<Node> card = cardOf(*view);
        ASSERT_TRUE(card);
        advance(5); // without draw(), no picture is taken
        EXPECT_FALSE(card);
    }
}

TEST_F(LudoResultTest, TheCardNamesThePlaceOfEachPlayer)
{
    struct Case {
        std::vector<ResultRow> others;
        std::vector<float> places;
    };
    // The places are fractions of the width of the card: one head stands in the middle, two at
    // 0.35 and 0.65, three at the quarters.
    const Case cases[] = {{{row(7002, 1)}, {0.5f}},
                          {{row(7002, 1), row(7003, 3)}, {0.35f, 0.65f}},
                          {{row(7002, 1), row(7003, 3), row(7004, 0)}, {0.25f, 0.5f, 0.75f}}};
    for (const Case& c : cases) {
        std::vector<ResultRow> rows = c.others;
        // The player's own row goes second, so each case needs at least one other row. The heads
        // must skip it and show just the others, in their order.
        rows.insert(rows.begin() + 1, row(7001, 2, 500));
        const Node& card = *scene->add<LudoShareView>(enter(), solo(rows));
        // The number and its ending are two labels, joined here to be read as one.
        EXPECT_EQ(textOf(card, "nums_ttf") + textOf(card, "ranking_name"), "2nd");
        EXPECT_EQ(textOf(card, "gold_nums"), "500");
        const float width = card.find("inner_bg")->size().width;
        for (size_t i = 0; i < 3; ++i) {
            const Node& head = *card.find("head_icon0" + std::to_string(i + 1));
            ASSERT_EQ(head.visible(), i < c.places.size());
            if (i < c.places.size()) {
                EXPECT_FLOAT_EQ(head.position().x, width * c.places[i]);
                EXPECT_EQ(textOf(head, "rank_ttf"), (std::vector<std::string>{"1st", "3rd", ""})[i]);
            }
        }
    }
    // A place of 0 means that the player has not arrived. Online the card then names no place; on
    // one device it counts the players, and the last of two is 2nd.
    const std::vector<ResultRow> last{row(7002, 1), row(7001, 0)};
    const Node& card = *scene->add<LudoShareView>(enter(), solo(last));
    EXPECT_EQ(textOf(card, "nums_ttf") + textOf(card, "ranking_name"), "");
    const Node& atHome = *scene->add<LudoShareView>(enter<GameUserOffline>(PassAndPlay), solo(last));
    EXPECT_EQ(textOf(atHome, "nums_ttf") + textOf(atHome, "ranking_name"), "2nd") << "the others have arrived before";
}

} // namespace

} // namespace ludo
