#include "app/utils/common/Clicks.h"
#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/views/common/Stamp.h"
#include "app/utils/views/lobby/LobbyPopup.h"
#include "engine/io/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "support/SoundDevice.h"
#include "support/StageTest.h"
#include "support/TemporaryFiles.h"

namespace {

class ClicksTest : public StageTest {
protected:
    Node* add(Node& parent, float x = 200, float y = 200)
    {
        Node* node = parent.add<Node>();
        node->setAnchor({0.5f, 0.5f});
        node->setSize({100, 100});
        node->setPosition(x, y);
        return node;
    }
    std::function<void()> click()
    {
        return [this] { ++clicks; };
    }

    int clicks = 0;
};

TEST_F(ClicksTest, TheSecondTapOnAButtonThatHasGoneDoesNotFallOnWhatLiesBelow)
{
    addClickEventListener(add(*scene), click());
    Node* cross = add(*scene);
    addClickEventListener(cross, [cross] { cross->remove(); });
    tap({230, 230});
    tap({232, 229});
    EXPECT_EQ(clicks, 0);
    tap({170, 170}); // counts, since it is far from the taps before
    EXPECT_EQ(clicks, 1);
    advance(0.5f);
    tap({230, 230});
    EXPECT_EQ(clicks, 2);

    Node* leave = add(*scene);
    addClickEventListener(leave,
                          [this] { addClickEventListener(add(*stage.show(std::make_unique<Scene>())), click()); });
    tap({230, 230});
    tap({230, 230});
    EXPECT_EQ(clicks, 2);
}

TEST_F(ClicksTest, TheSecondTapTakesNoCursorFromWhatTheFirstHasOpened)
{
    for (const bool hasKeys : {true, false}) {
        stage.hasKeys = hasKeys;
        Node* describe = add(*scene);
        addClickEventListener(describe, [this, describe] {
            describe->remove();
            addClickEventListener(add(*scene), click());
            scene->add<TextField>(Size{100, 40})->beginEditing();
        });
        tap({200, 200});
        tap({200, 200});
        type("a cat");
        EXPECT_EQ(clicks, 0);
        advance(0.5f);
        tap({200, 200});
        EXPECT_EQ(std::exchange(clicks, 0), 1);
        EXPECT_FALSE(stage.textTarget()) << "something else is pressed";
    }
}

TEST_F(ClicksTest, WhoTapsOnAndOnBuysNothingBeforeAPause)
{
    Node* button = add(*scene);
    addClickEventListener(button, click());
    tap(button);
    tap(button);
    EXPECT_EQ(clicks, 2) << "what is free hears every tap";
    button->needsPause = true;
    for (const auto& [pause, expected] : {std::pair(0.4f, 2), {0.6f, 2}, {0.8f, 3}, {0.1f, 3}}) {
        advance(pause);
        tap(button);
        EXPECT_EQ(clicks, expected) << pause;
    }
    tap({500, 200}); // after a tap elsewhere, the button answers without a pause
    tap(button);
    EXPECT_EQ(clicks, 4);
}

TEST_F(ClicksTest, WhoTapsOnPressesWhatCostsSomethingBelowAHintButNotBelowAButton)
{
    constexpr int kMost = 9;
    Node* button = add(*scene);
    button->needsPause = true;
    addClickEventListener(button, click());
    for (const float pause : {0.2f, 0.4f, 0.6f})
        for (const bool isHint : {true, false}) {
            Node* above = add(*scene);
            TouchListener hint;
            hint.began = [above](const Touch&) {
                above->remove();
                return true;
            };
            if (isHint)
                above->listenTouch(std::move(hint));
            else
                addClickEventListener(above, [above] { above->remove(); });
            clicks = 0;
            for (int touch = 0; !clicks && touch < kMost; ++touch, advance(pause))
                tap({200, 200});
            EXPECT_EQ(clicks, int(isHint)) << "a tap every " << pause << " s";
            advance(1);
        }
}

TEST_F(ClicksTest, WhoTapsOnWhileTheSceneChangesBuysNothingInTheNextOne)
{
    addClickEventListener(add(*scene), nullptr);
    tap({200, 200});
    advance(1);
    Node* button = add(*stage.show(std::make_unique<Scene>()));
    button->needsPause = true;
    addClickEventListener(button, click());
    for (int touch = 0; touch < 4; ++touch, advance(0.4f))
        tap({200, 200});
    EXPECT_EQ(clicks, 0);
    advance(0.4f);
    tap({200, 200});
    EXPECT_EQ(clicks, 1);
}

/// The player taps the same place again and again. The first tap meets the old scene, the others a button of the new
/// one, which ignores them until the player pauses.
TEST_F(ClicksTest, WhoTapsOnBuysNothingInTheSceneThatHasComeMeanwhile)
{
    enum Lifts { Before, Meanwhile, Afterwards };
    for (const Lifts lifts : {Before, Meanwhile, Afterwards}) {
        stage.touchBegan(0, {200, 200});
        if (lifts == Before)
            stage.touchEnded(0, {200, 200});
        Node* button = add(*stage.show(std::make_unique<Scene>()));
        if (lifts == Meanwhile)
            stage.touchEnded(0, {200, 200});
        stage.advance(0);
        stage.touchEnded(0, {200, 200});
        button->needsPause = true;
        addClickEventListener(button, click());
        clicks = 0;
        float miss = 0; // 35 or 0 by turns: each tap lands a little beside the last
        for (const auto& [pause, expected] : {std::pair(0.4f, 0), {0.6f, 0}, {0.4f, 0}, {0.8f, 1}}) {
            advance(pause);
            miss = 35 - miss;
            tap({200 + miss, 200 + miss});
            EXPECT_EQ(clicks, expected) << lifts << " " << pause;
        }
        advance(1);
    }
}

/// Taps during a long frame reach the stage only after it.
TEST_F(ClicksTest, WhoTapsOnWhileAFrameTakesLongBuysNothing)
{
    Node* button = add(*scene);
    button->needsPause = true;
    addClickEventListener(button, click());
    for (const float frame : {0.03f, 0.4f, 0.03f}) {
        stage.touchBegan(0, {200, 200});
        stage.touchEnded(0, {200, 200});
        stage.advance(frame);
        advance(0.5f);
    }
    EXPECT_EQ(clicks, 1) << "the first tap";
}

TEST_F(ClicksTest, WhoTapsOnAButtonUntilItCanBePressedBuysNothing)
{
    Node* button = add(*scene);
    button->needsPause = true;
    addClickEventListener(button, click());
    allowClick(*button, false);
    tap(button);
    allowClick(*button, true);
    for (const auto& [pause, expected] : {std::pair(0.5f, 0), {0.5f, 0}, {0.8f, 1}}) {
        advance(pause);
        tap(button);
        EXPECT_EQ(clicks, expected) << pause;
    }
}

TEST_F(ClicksTest, AThumbThatHoldsThePhoneKeepsNoOtherFromItsButton)
{
    addClickEventListener(add(*scene), click());
    stage.touchBegan(1, {170, 170});
    tap({230, 230});
    EXPECT_EQ(clicks, 0) << "it may be about to press";
    advance(1.1f);
    tap({230, 230});
    EXPECT_EQ(clicks, 1);
    stage.touchEnded(1, {170, 170});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ClicksTest, AFingerHasToLeaveTheNodeWhereItPressedIt)
{
    const Vec2 inside{200, 200}, edge{160, 160}, outside{300, 200};
    struct Case {
        std::vector<Vec2> way;
        int clicks;
    };
    const Case cases[] = {
        {{inside, inside}, 1},
        {{inside, outside}, 0},
        {{inside, outside, edge}, 1},
        {{outside, inside}, 0},
    };
    Node* node = add(*scene);
    node->setScale(-1, 1);
    addClickEventListener(node, click());
    for (const Case& c : cases) {
        clicks = 0;
        stage.touchBegan(0, c.way.front());
        EXPECT_EQ(node->scaleX(), c.way.front() == outside ? -1 : -0.95f);
        for (Vec2 point : c.way)
            stage.touchMoved(0, point);
        stage.touchEnded(0, c.way.back());
        EXPECT_EQ(clicks, c.clicks);
        EXPECT_EQ(node->scaleX(), -1);
        EXPECT_EQ(node->scaleY(), 1);
    }
    stage.touchBegan(0, inside);
    stage.touchCancelled(0);
    EXPECT_EQ(node->scaleX(), -1) << "let go when a scroll view takes the touch";

    node->setScale(1, 1);
    tap(node);
    EXPECT_EQ(node->scaleX(), 1) << "the language has changed, and mirrors it no longer";
}

TEST_F(ClicksTest, WhoeverElseListensTheNodeIsAsLargeAsBefore)
{
    Node* node = add(*scene);
    for (int listeners = 1; listeners <= 3; ++listeners) {
        addClickEventListener(node, click());
        clicks = 0;
        stage.touchBegan(0, middleOf(*node));
        EXPECT_EQ(node->scale(), 0.95f);
        stage.touchEnded(0, middleOf(*node));
        EXPECT_EQ(clicks, listeners);
        EXPECT_EQ(node->scale(), 1);
    }
}

TEST_F(ClicksTest, WhatCannotBePressedLetsThePressThrough)
{
    int below = 0;
    addClickEventListener(add(*scene), [&] { ++below; });
    Node* panel = scene->add<Node>();
    Node* node = add(*panel);
    TouchListenerPtr listener = addClickEventListener(node, click());

    const std::pair<std::function<void(bool)>, const char*> switches[] = {
        {[=](bool on) { node->isClickable = on; }, "its field"},
        {[=](bool on) { node->setVisible(on); }, "hidden"},
        {[=](bool on) { panel->setVisible(on); }, "below a hidden node"},
    };
    for (const auto& [set, name] : switches) {
        clicks = below = 0;
        set(false);
        tap(node);
        EXPECT_EQ(below, 1) << name;
        set(true);
        tap(node);
        EXPECT_EQ(clicks, 1) << name;
        EXPECT_EQ(below, 1) << name;
    }
    listener->remove();
    tap(node);
    EXPECT_EQ(below, 2);
    EXPECT_EQ(addClickEventListener(nullptr, click()), nullptr);
}

TEST_F(ClicksTest, AnotherWindowMayGiveItAnotherSizeAndScale)
{
    Node* node = add(*scene);
    addClickEventListener(node, click());
    node->setSize({300, 100});
    tap({340, 200});
    EXPECT_EQ(clicks, 1);
    node->setScale(0.8f);
    tap(node);
    EXPECT_EQ(clicks, 2);
    EXPECT_EQ(node->scale(), 0.8f);

    stage.touchBegan(0, middleOf(*node));
    node->setScale(0.6f);
    stage.touchEnded(0, middleOf(*node));
    EXPECT_EQ(node->scale(), 0.6f);
}

/// Counts sounds. Their files hum for long, so that each is still playing when it is counted.
class SoundsTest : public ClicksTest {
protected:
    ~SoundsTest() override
    {
        for (const char* key : switches)
            Preferences::remove(key);
        Platform::reset();
    }
    /// Plays the sound with its switch off and on. It may be heard only the second time.
    void expectOneOf(const std::string& file, const char* soundSwitch, const std::function<void()>& play)
    {
        files.write(file, hum(20));
        Preferences::setFlag(soundSwitch, false);
        play();
        Preferences::remove(soundSwitch);
        play();
        EXPECT_TRUE(device.plays(1, false)) << file;
        Audio::stopEffects();
        EXPECT_TRUE(device.plays(0, false)) << file;
        Audio::unload(file);
        files.write(file, "");
    }

    const std::vector<const char*> switches{SoundSwitch::Ludo,  SoundSwitch::Baloot, SoundSwitch::Yahtzee,
                                            SoundSwitch::Guess, SoundSwitch::Spy,    SoundSwitch::Music};
    TemporaryFiles files;
    SoundDevice device;
};

TEST_F(SoundsTest, AStampIsHeardWhenItLandsUnlessItHasGone)
{
    const std::string file = "sound/ludo/stamp.mp3";
    Platform::gameId = GAME_SPY_ID;
    expectOneOf(file, SoundSwitch::Spy, [this] {
        Audio::endFrame();
        stamp(*add(*scene), 0.5f);
        stamp(*add(*scene), 0.5f); // both land at the same moment, with one thud
        advance(1);
    });
    files.write(file, hum(20));
    Node* part = add(*scene);
    stamp(*part, 0.5f);
    advance(0.6f);
    part->remove();
    advance(1);
    EXPECT_TRUE(device.plays(0, false));
}

TEST_F(SoundsTest, EachGameHasItsOwnClickAndSwitch)
{
    Node* node = add(*scene);
    TouchListenerPtr listener;
    struct Case {
        int gameId;
        std::function<TouchListenerPtr()> listen;
        const char* file;
        const char* soundSwitch;
    };
    const Case cases[] = {
        {GAME_YAHTZEE_ID, [=] { return addClickEventListener(node, nullptr); }, "sound/yahtzee/click.mp3",
         SoundSwitch::Yahtzee},
        {GAME_GUESS_ID, [=] { return addClickEventListener(node, nullptr, "pen"); }, "sound/guess/pen.mp3",
         SoundSwitch::Guess},
        {GAME_BALOOT_ID, [=] { return addClickEventListener(node, nullptr); }, "sound/baloot/baloot_click.mp3",
         SoundSwitch::Baloot},
        {GAME_BALOOT_ID, [=] { return addClickEventListenerBaloot(node, nullptr); }, "sound/baloot/baloot_click.mp3",
         SoundSwitch::Baloot},
        {GAME_SPY_ID, [=] { return addClickEventListenerSpy(node, nullptr); }, "sound/spy/spy_click.mp3",
         SoundSwitch::Spy},
        {GAME_BALOOT_ID, [=] { return addClickEventListenerLudo(node, nullptr); }, "sound/ludo/click.mp3",
         SoundSwitch::Ludo},
    };
    for (const Case& c : cases) {
        Platform::gameId = c.gameId;
        TouchListenerPtr listener = c.listen();
        expectOneOf(c.file, c.soundSwitch, [&] { tap(node); });
        listener->remove();
    }
}

class Notice : public LobbyPopup {
    void onEnter() override { open("layout/notice.csb"); }
};

TEST_F(SoundsTest, PopupsOfTheDiceGameCloseWithASoundOfTheirOwn)
{
    Platform::gameId = GAME_YAHTZEE_ID;
    files.write("layout/notice.xml", R"(<Node width="720" height="1280"><Node name="bg" width="720" height="1280">
        <Node name="btn_close" x="100" y="100" width="50" height="50"/></Node></Node>)");
    expectOneOf("sound/yahtzee/cancel-click.mp3", SoundSwitch::Yahtzee, [&] {
        auto* notice = scene->add<Notice>();
        advance(1);
        tap(notice->find("btn_close"));
    });
}

TEST_F(SoundsTest, EffectsGoByNumbers)
{
    expectOneOf("sound/ludo/dice_roll.mp3", SoundSwitch::Ludo, [] { SoundType::LUDO_EFFECT(4); });
    expectOneOf("sound/baloot/baloot_timeout.mp3", SoundSwitch::Baloot, [] { SoundType::BALOOT_EFFECT(15); });
    expectOneOf("sound/spy/spy_win.mp3", SoundSwitch::Spy, [] { SoundType::SPY_EFFECT(4); });
    const std::pair<std::string, std::string> urls[] = {
        {SoundType::BALOOT_EFFECT_URL(9), "sound/baloot/baloot_model_select.mp3"},
        {SoundType::BALOOT_EFFECT_URL(16), ""},
        {SoundType::BALOOT_EFFECT_URL(0), ""},
        {SoundType::SPY_EFFECT_URL(1), "sound/spy/spy_click.mp3"},
        {SoundType::SPY_EFFECT_URL(6), ""},
    };
    for (const auto& [url, expected] : urls)
        EXPECT_EQ(url, expected);

    files.write("sound/baloot/baloot_click.mp3", hum(20));
    Preferences::setFlag(SoundSwitch::Baloot, false);
    SoundType::BALOOT_EFFECT(1);
    SoundType::BALOOT_EFFECT(1, true);
    SoundType::LUDO_EFFECT(99);
    EXPECT_TRUE(device.plays(1, false));
}

TEST_F(SoundsTest, MusicIsSilentUntilItIsSwitchedOn)
{
    files.write("sound/hall/day.mp3", silentMp3(20));
    playMusic("hall/day");
    EXPECT_TRUE(device.plays(0, false));
    Preferences::setFlag(SoundSwitch::Music, true);
    playMusic("sound/hall/sound/day");
    EXPECT_TRUE(device.plays(0, true));
    stopAllYahtzeeMusic();
    EXPECT_TRUE(device.plays(0, false));
}

TEST_F(ClicksTest, WhatCannotBePressedIsGrey)
{
    auto* widget = scene->add<Button>();
    widget->onClick = click();
    Node* node = add(*scene);
    addClickEventListener(node, click());
    for (Node* button : {static_cast<Node*>(widget), node}) {
        button->setSize({100, 100});
        button->setPosition(button == node ? 200 : 400, 200);
        for (bool allowed : {false, true}) {
            clicks = 0;
            allowClick(*button, allowed);
            tap(button);
            EXPECT_EQ(clicks, int(allowed));
            EXPECT_EQ(button->grey(), !allowed);
        }
    }
}

} // namespace
