#include "app/GameIds.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"
#include "app/utils/common/Screenshots.h"
#include "app/utils/views/common/GameGiftAnimation.h"
#include "app/utils/views/common/Loading.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/Button.h"
#include "tests/support/AppTest.h"
#include "tests/support/Screen.h"
#include "tests/support/StandInHost.h"
#include "tests/support/TemporaryFiles.h"

namespace {

/// Tests with animations of a single part, whose position shows which movement plays.
class DiceEffectsTest : public AppTest {
protected:
    DiceEffectsTest()
    {
        Platform::gameId = GAME_YAHTZEE_ID;
        unload(); // drops the real animations, which other tests have played
        for (const char* effect :
             {"yahtzee/pet/vexo", "yahtzee/anim_WOW", "common/guess_anim_gift", "common/baloot_jidan"})
            files.write("animate/" + std::string(effect) + ".xml", R"(<Animation><Node name="sign"/>
                <Movement name="1" seconds="0.5"><Track part="sign" x="0:4"/></Movement>
                <Movement name="Standby" seconds="1"><Track part="sign" x="0:1"/></Movement>
                <Movement name="victory" seconds="0.5"><Track part="sign" x="0:2"/></Movement>
                <Movement name="Loser" seconds="0.5"><Track part="sign" x="0:3"/></Movement></Animation>)");
        testing::internal::CaptureStderr(); // complaints about missing pictures are expected
    }
    ~DiceEffectsTest() override
    {
        unload();
        testing::internal::GetCapturedStderr();
    }
    static void unload()
    {
        for (const char* effect : {"vexo", "anim_WOW", "guess_anim_gift", "baloot_jidan"})
            Puppet::unload(effect);
    }

    /// The movement that plays: 1 standby, 2 victory, 3 defeat, 4 an effect, or 0 for none.
    int playing() const
    {
        Node* sign = stage.scene()->find("sign");
        return sign ? int(sign->position().x) : 0;
    }

    TemporaryFiles files;
};

TEST_F(DiceEffectsTest, ARestingPetGoesBackToStandbyAfterEachWin)
{
    auto pet = std::make_unique<PetAnimation>(5001);
    pet->standByAnimation();
    PetAnimation* shown = stage.scene()->add(std::move(pet));
    EXPECT_EQ(playing(), 0) << "it was told before it was there";
    shown->standByAnimation();
    advance(1.05f);
    shown->winAnimation();
    advance(0.1f);
    EXPECT_EQ(playing(), 2) << "the end of a turn of standing by cuts the win";
    advance(0.45f);
    EXPECT_EQ(playing(), 2);
    advance(0.1f);
    EXPECT_EQ(playing(), 1);
    advance(5);
    EXPECT_EQ(playing(), 1);
}

TEST_F(DiceEffectsTest, APetOnShowDoesAllItCanInTurn)
{
    stage.scene()->add<PetAnimation>(5001, true);
    for (auto [movement, seconds] : {std::pair(1, 1.1f), {2, 0.6f}, {3, 0.6f}, {1, 1.1f}, {2, 0.6f}}) {
        advance(seconds / 2);
        EXPECT_EQ(playing(), movement);
        advance(seconds / 2 + 0.01f);
    }
    stage.scene()->add<PetAnimation>(4711)->winAnimation();
}

TEST_F(DiceEffectsTest, GiftsFlyFromFaceToFaceByTheirNumber)
{
    GiftItem rose;
    rose.amt_icon = "rose";
    const Vec2 from{100, 300}, to{600, 900};
    int landed = 0;
    const auto give = [&](int count) {
        return stage.scene()->add<GameGiftAnimation>(GivenGift{1, 2, 12, count}, rose, from, to, [&] { ++landed; });
    };
    const std::pair<int, size_t> cases[] = {{1, 1}, {19, 19}, {20, 20}, {49, 20}, {50, 50}, {499, 50}};
    for (const auto& [count, pictures] : cases) {
        landed = 0;
        Ref<Node> gift = give(count);
        EXPECT_EQ(gift->childCount(), pictures) << count;
        EXPECT_EQ(gift->children()[0]->position(), from);
        advance(0.78f);
        EXPECT_LT(gift->children()[0]->position().distance(to), 10) << count;
        EXPECT_EQ(landed, 0);
        advance(0.9f);
        EXPECT_FALSE(gift) << count;
        EXPECT_EQ(landed, 1) << count;
    }

    stage.scene()->removeChildren();
    give(500);
    EXPECT_TRUE(wait([&] { return playing() == 4; }));
    advance(1.1f);
    EXPECT_EQ(stage.scene()->childCount(), 0u);
    EXPECT_EQ(landed, 2);
}

TEST_F(DiceEffectsTest, AnEggFliesAndIsGoneAfterItHasBurst)
{
    bool burst = false;
    GameGiftAnimation::peltedBadEggs({0, 100}, {900, 100}, [&] { burst = true; });
    ASSERT_TRUE(wait([&] { return stage.scene()->childCount() == 1; }));
    advance(0.45f);
    EXPECT_EQ(playing(), 0) << "it is on its way for half a second";
    advance(0.1f);
    EXPECT_EQ(playing(), 4);
    EXPECT_NEAR(stage.scene()->children()[0]->position().x, 900, 0.01f);
    advance(0.5f);
    EXPECT_TRUE(burst);
    advance(0.5f);
    EXPECT_EQ(stage.scene()->childCount(), 0u);
}

TEST_F(DiceEffectsTest, ABannerComesOnlyToAParentThatIsThere)
{
    Node* parent = stage.scene()->add<Node>();
    YahtzeeAnimation::playWowAnimation(parent);
    parent->remove();
    parent = stage.scene()->add<Node>();
    parent->setSize({400, 200});
    YahtzeeAnimation::playWowAnimation(parent);
    ASSERT_TRUE(wait([&] { return parent->childCount() == 1; }));
    EXPECT_TRUE(parent->children()[0]->position() == (Vec2{200, 100}));
    advance(0.9f);
    EXPECT_EQ(parent->childCount(), 1u);
    advance(0.2f);
    EXPECT_EQ(stage.scene()->childCount(), 1u);
    EXPECT_EQ(parent->childCount(), 0u);
}

TEST_F(DiceEffectsTest, TheElfPrinceLeavesNothingBehind)
{
    int calls = 0;
    Node* board = stage.scene()->add<Node>();
    Node* left = stage.scene()->add<Node>();
    YahtzeeAnimation::playSpecialAction5029(board, [&] { ++calls; });
    YahtzeeAnimation::playSpecialAction5029(left, [&] { ++calls; });
    ASSERT_TRUE(wait([&] { return board->childCount() == 1 && left->childCount() == 1; }));
    advance(4);
    EXPECT_EQ(board->childCount(), 4u);
    left->remove();
    advance(0.9f);
    EXPECT_EQ(calls, 0);
    advance(0.2f);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(board->childCount(), 0u);
}

TEST_F(DiceEffectsTest, ADieTumblesForHalfASecondAndLies)
{
    files.write("dice.json",
                R"({"frames": {"ya_7_dong1.png": {"area": [0, 0, 1, 1]}, "ya_7_dong5.png": {"area": [0, 0, 2, 2]},
                                            "ya_7_6.png": {"area": [0, 0, 3, 3]}}})");
    Image(4, 4).savePng(Files::writableFolder() + "dice.png");
    Pictures::loadSheet("dice");
    auto* die = stage.scene()->add<Sprite>();
    const std::pair<int, float> cases[] = {{6, 3}, {0, 2}, {7, 2}};
    for (const auto& [face, width] : cases) {
        bool done = false;
        YahtzeeAnimation::rollDice(die, 7, face, [&] { done = true; });
        advance(0.15f);
        EXPECT_FALSE(done) << face;
        advance(0.15f); // the die shows only pictures that exist, for 0.05 s each
        EXPECT_TRUE(done) << face;
        EXPECT_EQ(die->size().width, width) << face;
    }
    YahtzeeAnimation::rollDice(nullptr, 7, 6, [] { FAIL(); });
    Pictures::releaseSheet("dice");
}

class AwardTest : public DiceEffectsTest {
protected:
    std::string textOf(const ItemId& award, std::optional<int> count)
    {
        auto* alert = stage.scene()->add<YahtzeeAwardAlert>(award, count);
        const std::string text = alert->find<Label>("ttf")->text();
        alert->remove();
        return text;
    }
    void press(const char* name) { tap(stage.scene()->find(name)); }
    /// Waits until the condition holds, and draws each frame, since screenshots need that.
    template <class Condition> bool waitAndDraw(Condition condition)
    {
        return wait([&] {
            screen().draw(stage);
            return condition();
        });
    }
};

TEST_F(AwardTest, SaysWhatAndHowMany)
{
    EXPECT_EQ(textOf("gold", 500), "x500");
    EXPECT_EQ(textOf("exp", {}), "");
    EXPECT_EQ(textOf(5001, 1), "Vexo");
    EXPECT_EQ(textOf(2002, 1), "Sea Glass");
    EXPECT_EQ(textOf(1001, 3), "Classic Card x3");
    EXPECT_EQ(textOf(1001, {}), "Classic Card");
}

TEST_F(AwardTest, ConfirmingGoesOnOrClosesTheViewBehind)
{
    for (bool closesParent : {false, true}) {
        bool next = false;
        Ref<Node> view = stage.scene()->add<Node>();
        Ref<Node> alert = view->add<YahtzeeAwardAlert>("gold", 5, closesParent, false, [&] { next = true; });
        press("btn_confirm");
        EXPECT_FALSE(alert);
        EXPECT_EQ(bool(view), !closesParent);
        EXPECT_EQ(next, !closesParent);
        stage.scene()->removeChildren();
        advance(0.5f); // otherwise, the next tap would be ignored as a double tap
    }
}

TEST_F(AwardTest, ThePlayerSharesOnePictureAsOftenAsTheyLike)
{
    StandInHost host(StandInHost::Android);
    stage.scene()->add<YahtzeeAwardAlert>("gold", 5);
    Node* share = stage.scene()->find("btn_share");
    press("btn_share"); // the popup has no picture to share yet, and takes one first
    EXPECT_FALSE(share->isClickable);
    for (int time = 1; time <= 2; ++time) {
        EXPECT_TRUE(waitAndDraw([&] { return host.lastCall.find("shareToMoments") == 0; })) << time;
        EXPECT_NE(host.lastCall.find("ludoshare.png"), std::string::npos) << host.lastCall;
        EXPECT_TRUE(share->isClickable);
        advance(0.5f);
        EXPECT_TRUE(share->isClickable);
        host.lastCall.clear();
        press("btn_share");
    }
}

TEST_F(AwardTest, WhatGoesByItselfIsOnNoPictureAndStaysOnTheScreen)
{
    stage.scene()->add<ColorLayer>(Color::white());
    const Image clean = screen().picture(stage);
    AlertView::toast("Thank you!");
    Loading::show();
    advance(0.6f);
    const Image before = screen().picture(stage);
    EXPECT_TRUE(before.pixels != clean.pixels);
    std::string path;
    sceneScreenshot([&](const std::string& saved) { path = saved; });
    EXPECT_TRUE(screen().picture(stage).pixels == before.pixels);
    ASSERT_TRUE(wait([&] { return !path.empty(); }));
    EXPECT_TRUE(Image::load(path).pixels == clean.pixels);
}

TEST_F(AwardTest, WhoHasNoRoomForThePictureIsToldAndCanTryAgain)
{
    StandInHost host(StandInHost::Android);
    const std::string inTheWay = Files::writableFolder() + "ludoshare.png";
    std::filesystem::create_directory(inTheWay);
    stage.scene()->add<YahtzeeAwardAlert>("gold", 5);
    press("btn_share");
    EXPECT_TRUE(waitAndDraw([&] { return !messages().empty(); }));
    std::filesystem::remove(inTheWay);
    advance(0.5f);
    EXPECT_TRUE(waitAndDraw([&] { return stage.scene()->find("btn_share")->isClickable; }));
    press("btn_share");
    EXPECT_TRUE(waitAndDraw([&] { return host.lastCall.find("shareToMoments") == 0; }));
}

} // namespace
