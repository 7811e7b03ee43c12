#include "app/utils/common/Effects.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "support/StageTest.h"

namespace {

class EffectsTest : public StageTest {
protected:
    std::function<void()> note(const std::string& text)
    {
        return [=] { heard += text; };
    }
    std::string heard;
};

TEST_F(EffectsTest, ADelayedCallEndsWithItsNode)
{
    Node* node = scene->add<Node>();
    Node* other = scene->add<Node>();
    delayCallBack(node, -3, note("at once "));
    delayCallBack(node, 0.5f, note("later "));
    delayCallBack(node, 1, note("never "));
    delayCallBack(other, 0.5f, note("stopped ")).stop();
    EXPECT_EQ(heard, "") << "not before the next frame";
    advance(0.7f);
    node->remove();
    advance(1);
    EXPECT_EQ(heard, "at once later ");
    EXPECT_FALSE(delayCallBack(Ref<Node>(), 0, note("dead")).running());
    EXPECT_FALSE(setTimeOut(nullptr, note("dead")).running());
    GlobalPopViewAction(nullptr, note("dead"));
    advance(1);
    EXPECT_EQ(heard, "at once later ");
}

TEST_F(EffectsTest, ACountDownTellsWhatIsLeft)
{
    struct Case {
        float total, step;
        std::string heard;
    };
    const Case cases[] = {
        {3, 1, "2 1 0 done"},
        {0.5f, 0.5f, "0 done"},
        {0, 1, "-1 done"},
        {2.5f, 1, "1.5 0.5 -0.5 done"},
        {0.5f, 0.1f, "0.4 0.3 0.2 0.1 0 done"}, // no sixth step, although 0.1f is not exact
    };
    for (const Case& c : cases) {
        heard.clear();
        auto tick = [this](float left) {
            char text[16];
            std::snprintf(text, sizeof text, "%.3g ", left);
            heard += text;
        };
        setTimeOut(scene, note("done"), tick, c.total, c.step);
        advance(c.step * 0.9f);
        EXPECT_EQ(heard, "") << "the first tick comes after one step";
        advance(5);
        EXPECT_EQ(heard, c.heard);
    }
}

TEST_F(EffectsTest, ACountDownMayBeStoppedByItsOwnTick)
{
    Node* node = scene->add<Node>();
    setTimeOut(
        node, note("done"), [=](float) { node->remove(); }, 0.1f, 0.1f);
    ActionRun run;
    run = setTimeOut(
        scene, note("done"), [&](float) { run.stop(); }, 0.1f, 0.1f);
    advance(1);
    EXPECT_EQ(heard, "");
}

TEST_F(EffectsTest, ANumberRunsToItsTarget)
{
    struct Case {
        std::string text;
        long long target;
        float seconds;
        long long lowest, highest;
    };
    const Case cases[] = {
        {"100", 223, 1.275f, 100, 223}, // 49 steps of +2, and the rest in one
        {"223", 100, 1.275f, 76, 223},  // 49 steps of -3, past the target, and one back
        {"5", 15, 0.1375f, 5, 15},      // ten steps of +1
        {"", -1, 0.0025f, -1, 0},       // an empty text counts as 0
        {"0", 4'000'000'000, 1.275f, 0, 4'000'000'000},
    };
    for (const Case& c : cases) {
        heard.clear();
        auto* label = scene->add<Label>(c.text);
        EXPECT_TRUE(numChangeEffect(label, c.target, note("done")));
        long long lowest = std::atoll(c.text.c_str()), highest = lowest;
        float seconds = 0;
        for (; heard.empty() && seconds < 5; seconds += 0.01f) {
            stage.advance(0.01f);
            lowest = std::min(lowest, std::atoll(label->text().c_str()));
            highest = std::max(highest, std::atoll(label->text().c_str()));
        }
        EXPECT_EQ(label->text(), std::to_string(c.target));
        EXPECT_NEAR(seconds, c.seconds, 0.02f) << c.text;
        EXPECT_EQ(lowest, c.lowest) << c.text;
        EXPECT_EQ(highest, c.highest) << c.text;
        EXPECT_FALSE(numChangeEffect(label, c.target, note(" at once")));
        EXPECT_EQ(heard, "done at once");
    }
}

TEST_F(EffectsTest, PopupsAppearWithABounce)
{
    Node* node = scene->add<Node>();
    GlobalPopViewAction(node, note("open"));
    EXPECT_EQ(node->scale(), 0);
    advance(0.3f);
    EXPECT_NEAR(node->scale(), 0.95f, 0.01f);
    EXPECT_EQ(heard, "");
    advance(0.2f);
    EXPECT_EQ(node->scale(), 1);
    EXPECT_EQ(heard, "open");
    Function_FadeOutIn(node, 0.5f, note(" grown"), 2);
    advance(0.6f);
    EXPECT_EQ(node->scale(), 2);
    EXPECT_EQ(heard, "open grown");
}

TEST_F(EffectsTest, ShakesGoOnWithAPauseOrWithout)
{
    Node* node = scene->add<Node>();
    Node* pausing = scene->add<Node>();
    shakeAction(node, 0.1f, 15);
    shakeAction1(pausing, 0.1f, 15);
    const std::pair<float, float> way[] = {{15, 15}, {0, 0}, {-15, -15}, {0, 0}, {15, 0}, {0, 0}, {-15, 0}};
    for (const auto& [angle, paused] : way) {
        advance(0.1f);
        EXPECT_NEAR(node->rotation(), angle, 0.5f);
        EXPECT_NEAR(pausing->rotation(), paused, 0.5f);
    }
}

TEST_F(EffectsTest, DisabledThingsAreGreyButTheirTextsAreNot)
{
    Node* panel = scene->add<Node>();
    auto* picture = panel->add<Node>()->add<NineSlice>();
    auto* label = picture->add<Label>("text");
    Node* letter = label->add<Node>();
    auto* caption = picture->add<Label>("on a green button");
    caption->setOutline({0, 255, 0}, 2);
    EXPECT_EQ(darkNode(panel), panel);
    EXPECT_TRUE(panel->grey());
    EXPECT_TRUE(picture->grey());
    EXPECT_FALSE(label->grey());
    EXPECT_FALSE(letter->grey());
    EXPECT_TRUE(caption->grey()) << "an outline has the button's colour";
    EXPECT_EQ(darkNode(nullptr), nullptr);
}

} // namespace
