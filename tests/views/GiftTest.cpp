#include "app/GameIds.h"
#include "app/utils/views/common/GameGiftAnimation.h"
#include "app/utils/views/gift/ChatGiftViewBase.h"
#include "app/utils/views/gift/GiftCell.h"
#include "app/utils/views/gift/GiftSheet.h"
#include "app/utils/views/gift/InputGiftNumsViewBase.h"
#include "app/utils/views/match/GiftRibbon.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/Button.h"
#include "tests/support/AppTest.h"
#include "tests/support/SoundDevice.h"

namespace {

using Sent = std::vector<std::pair<int, int>>;
using Heard = std::vector<std::string>;

class GiftRoom : public BaseUser {
public:
    GiftRoom() : BaseUser(7001, 42, "session") { room_ante = 600; }
};

class Match : public ViewBase {
public:
    static inline Heard heard;
    void onChargeClickHandle() override { heard.push_back("shop"); }
    void onNotEnoughCoinsHandle() override { heard.push_back("gold"); }
    void onNotEnoughDiamondsHandle(bool gift) override { heard.push_back(gift ? "diamonds for a gift" : "diamonds"); }
};

class GiftTest : public AppTest {
protected:
    GiftTest()
    {
        logIn();
        app->userData->setGold(1200);
        app->userData->setDiamonds(1000);
        Platform::gameId = GAME_YAHTZEE_ID;
        Match::heard.clear();
        Views::replace("app.product.Match", [](const GameEntryArgs&) { return std::make_unique<Match>(); });
        app->gameUser = room = std::make_shared<GiftRoom>();
        for (long long id : {7001, 7002}) {
            auto player = std::make_unique<BasePlayer>();
            player->playerId = id;
            player->nickname = "Player " + std::to_string(id);
            room->roomPlayers[id] = std::move(player);
        }
    }

    ChatGiftViewBase& openPicker()
    {
        match = app->enterScene("Match");
        advance(0);
        return *match->add<ChatGiftViewBase>(7002, [this](int gift, int count) { sent.emplace_back(gift, count); });
    }
    void press(const char* name)
    {
        advance(0.8f); // quick taps in a row send only one gift
        tap(match->find(name));
    }
    void pressGift(size_t index) { tap(match->find("scrollview")->children()[index]); }
    std::string text(const char* parent, const char* name) const
    {
        return match->find(parent)->find<Label>(name)->text();
    }

    std::shared_ptr<GiftRoom> room;
    Ref<ViewBase> match;
    Sent sent;
};

TEST_F(GiftTest, AGiftAndItsNumberAreChosenAndSent)
{
    Ref<Node> picker = &openPicker();
    app->userData->setGold(1000000);
    EXPECT_EQ(text("bg", "name_ttf"), "Player 7002");
    press("btn_send");
    pressGift(3); // a star for 40 diamonds
    press("gift_nums_01");
    EXPECT_EQ(text("send_bg", "gift_nums") + " for " + text("send_bg", "gold_nums"), "9 for 360");
    EXPECT_EQ(text("bg", "flowers_nums"), "+360");
    press("btn_send");
    press("gift_nums_03");
    pressGift(0);
    press("btn_send");

    press("send_bg");
    Node* number = match->search([](const Node& node) { return dynamic_cast<const InputGiftNumsViewBase*>(&node); });
    tap(number->find("input_bg"));
    type("12345");
    tap(number->find("btn_cancle"));
    press("btn_send");
    EXPECT_EQ(sent, (Sent{{12, 1}, {15, 9}, {12, 1}, {12, 1234}}));
    EXPECT_TRUE(picker);
    tap({5, 5});
    EXPECT_FALSE(picker);
}

TEST_F(GiftTest, WhatThePlayerCannotPayIsNotSent)
{
    openPicker();
    EXPECT_EQ(text("bg", "gold_ttf"), "600") << "without the stake of a match that has not begun";
    press("btn_send"); // costs 500 gold
    app->userData->setGold(1099);
    EXPECT_EQ(text("bg", "gold_ttf"), "499");
    press("btn_send");
    room->room_state = 1;
    press("btn_send");
    pressGift(3);
    press("gift_nums_02"); // 29 stars for 1160 diamonds
    press("btn_send");
    press("shop_bg");
    EXPECT_EQ(sent, (Sent{{12, 1}, {12, 1}}));
    EXPECT_EQ(Match::heard, (Heard{"gold", "diamonds for a gift", "shop"}));
}

TEST_F(GiftTest, APresetStaysWithAnotherGiftWhereTheGameWantsIt)
{
    app->userData->setGold(1000000);
    for (const int game : {GAME_SPY_ID, GAME_GUESS_ID}) {
        Platform::gameId = game;
        match = app->enterScene("Match");
        advance(0);
        match->add<GiftSheet>(7002, [this](int gift, int count) { sent.emplace_back(gift, count); });
        advance(0.5f);
        tap(match->find("num2")->children()[0]);
        tap(match->find("scrollView")->children()[1]);
        press("btn_send");
    }
    EXPECT_EQ(sent, (Sent{{13, 29}, {13, 1}}));
}

TEST_F(GiftTest, AnotherQuantityWithoutANumberChangesNothing)
{
    Platform::gameId = GAME_SPY_ID;
    app->userData->setGold(1000000);
    match = app->enterScene("Match");
    advance(0);
    match->add<GiftSheet>(7002, [this](int gift, int count) { sent.emplace_back(gift, count); });
    advance(0.5f);
    tap(match->find("num2")->children()[0]);
    for (const char* typed : {"", "0"}) {
        tap(match->find("img_num_bg"));
        advance(0.5f);
        tap(match->find("input_bg"));
        type(typed);
        tap(match->find("btn_cancle"));
        advance(0.5f);
    }
    press("btn_send");
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].second, 29);
}

TEST_F(GiftTest, TheNumberOfGiftsIsAtLeastOne)
{
    struct Case {
        Heard typed;
        const char* button;
        std::vector<int> counts;
    };
    const Case cases[] = {
        {{}, "btn_cancle", {1}},
        {{"0"}, "btn_cancle", {1}},
        {{"5", "0", "<", "<"}, "btn_cancle", {5}},
        {{"50"}, "btn_determine", {}},
    };
    for (const Case& c : cases) {
        std::vector<int> counts;
        Ref<Node> popup = scene->add<InputGiftNumsViewBase>([&](int count) { counts.push_back(count); });
        tap(popup->find("input_bg"));
        for (const std::string& keys : c.typed)
            if (keys == "<")
                stage.textTarget()->eraseBackwards();
            else
                type(keys);
        tap(popup->find(c.button));
        EXPECT_EQ(counts, c.counts);
        EXPECT_FALSE(popup);
        advance(0.5f);
    }
}

/// All games share the gift's sound, but each has its own switch.
TEST_F(GiftTest, AMutedGameStaysMuteWhenAGiftComes)
{
    SoundDevice device;
    Files::write("sound/guess/guess_story_rose.mp3", hum(20));
    const auto switchAll = [](bool isOn) {
        for (const auto& [id, game] : Game::all())
            Preferences::setFlag(game.sounds.isOn, isOn);
    };
    int sounds = 0;
    const auto give = [this] {
        stage.scene()->add<GameGiftAnimation>(GivenGift{7001, 7002, 12, 1}, GiftItem(), Vec2(), Vec2(), [] {});
    };
    for (const auto& [id, game] : Game::all()) {
        Platform::gameId = id;
        switchAll(true);
        Preferences::setFlag(game.sounds.isOn, false);
        give();
        switchAll(false);
        Preferences::setFlag(game.sounds.isOn, true);
        give();
        EXPECT_TRUE(device.plays(++sounds, false)) << game.name;
        Audio::endFrame(); // in one frame, the same sound begins only once
    }
    switchAll(true);
}

TEST_F(GiftTest, EveryGameSaysForThreeSecondsWhoGivesWhatToWhom)
{
    const std::string longName = "Reginald of the Seven Seas";
    for (int game = 1; game <= 5; ++game)
        for (const char* language : {"en", "ar", "in", "cn"}) {
            Platform::gameId = game;
            LANGUAGE = language;
            Game::changeLanguage();
            const bool isFromRight = LANGUAGE == "ar";
            for (const std::string& name : {std::string("Sara"), longName}) {
                room->roomPlayers[7002]->nickname = name;
                const int gift = GiftStyle::current().gifts().front().id;
                Ref<Node> ribbon = scene->add<GiftRibbon>(GivenGift{7001, 7002, gift, 3});
                const std::string sentence = ribbon->find<Label>("text")->text();
                EXPECT_LT(sentence.find("Player"), sentence.find(name.substr(0, 4))) << sentence;
                EXPECT_FALSE(ribbon->find<Label>("text")->isCut()) << sentence;
                EXPECT_EQ(ribbon->find<Label>("number")->text(), isFromRight ? "3 x" : "x3");
                EXPECT_EQ(ribbon->find("giver")->position().x > ribbon->find("receiver")->position().x, isFromRight);
                advance(2.9f);
                EXPECT_TRUE(ribbon);
                advance(0.2f);
                EXPECT_FALSE(ribbon);
            }
        }
}

} // namespace
