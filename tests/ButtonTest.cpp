/*
 * Sends touches to buttons on a test stage and checks which callbacks run and in what state the
 * buttons are left. The fixture gives its buttons one place and one shared click counter, so tests
 * that need to tell two buttons apart replace a callback.
 */
#include "support/StageTest.h"

#include "engine/nodes/Label.h"
#include "engine/ui/CheckBox.h"

namespace {

class ButtonTest : public StageTest {
protected:
    // Also serves classes derived from Button. The button covers x from 150 to 250, so a touch at
    // 240 hits it and one at 300 misses.
    template <class B> B* show(Node& parent)
    {
        B* button = parent.add<B>();
        button->setSize({100, 50});
        button->setPosition(200, 200);
        button->onClick = [this] { ++clicks; };
        return button;
    }

    int clicks = 0;
};

TEST_F(ButtonTest, AClickIsAPressAndAReleaseOnTheButton)
{
    Button* button = show<Button>(*scene);
    std::vector<TouchPhase> phases;
    button->onPhase = [&](TouchPhase phase) { phases.push_back(phase); };

    stage.touchBegan(0, {200, 200});
    EXPECT_TRUE(button->pressed());
    stage.touchMoved(0, {300, 200});
    EXPECT_FALSE(button->pressed());
    stage.touchMoved(0, {240, 200});
    EXPECT_TRUE(button->pressed()) << "the finger has come back";
    stage.touchEnded(0, {240, 200});
    using P = TouchPhase;
    EXPECT_EQ(phases, (std::vector{P::Press, P::Move, P::Move, P::Release}));
    EXPECT_EQ(clicks, 1);

    // Letting go outside ends the touch with Cancel in place of Release, and without a click.
    stage.touchBegan(0, {200, 200});
    stage.touchEnded(0, {300, 200});
    EXPECT_EQ(phases.back(), P::Cancel);
    EXPECT_EQ(clicks, 1);
}

TEST_F(ButtonTest, ADisabledOrHiddenButtonLetsTouchesThrough)
{
    Button* below = show<Button>(*scene);
    Node* panel = scene->add<Node>();
    Button* button = show<Button>(*panel);
    int reached = 0;
    // Touches that fall through count in reached, and those on the upper button in clicks.
    below->onClick = [&] { ++reached; };
    tap(button);
    EXPECT_EQ(reached, 0);

    button->setEnabled(false);
    tap(button);
    button->setEnabled(true);
    panel->setVisible(false);
    tap(button);
    // The upper button took the first of three taps. The other two fell through, once because it
    // was disabled and once because its parent was hidden.
    EXPECT_EQ(reached, 2);
    EXPECT_EQ(clicks, 1);

    panel->setVisible(true);
    stage.touchBegan(0, {200, 200});
    button->setEnabled(false);
    stage.touchEnded(0, {200, 200});
    EXPECT_EQ(clicks, 1) << "disabled under the finger";
}

TEST_F(ButtonTest, AClickMayRemoveTheButtonAndReplaceItsCallback)
{
    Button* button = show<Button>(*scene);
    Ref<Button> ref = button;
    // Long enough to live on the heap, so that reading it from a destroyed callback would be
    // likely to show.
    std::string kept(100, 'x'), seen;
    // Holds copies of button and kept. Clearing onClick from inside must not destroy them before
    // the call is over, because both are used afterwards.
    button->onClick = [=, &seen] {
        button->onClick = nullptr;
        button->remove();
        seen = kept;
    };
    tap(button);
    EXPECT_EQ(seen, kept);
    EXPECT_FALSE(ref);
}

TEST_F(ButtonTest, ATitleStaysWhereItWasPutWhenTheButtonGrows)
{
    Button* button = show<Button>(*scene);
    EXPECT_EQ(button->title().position(), (Vec2{50, 25}));
    button->title().setPosition(50, 30);
    button->setSize({200, 100});
    // The title keeps its share of the size: 50 of 100 becomes 100 of 200, and 30 of 50 becomes 60
    // of 100.
    EXPECT_EQ(button->title().position(), (Vec2{100, 60}));
}

TEST_F(ButtonTest, ACheckBoxChangesWithEachTapAndSilentlyByCode)
{
    CheckBox* box = show<CheckBox>(*scene);
    std::vector<bool> changes;
    box->onChange = [&](bool ticked) { changes.push_back(ticked); };
    tap(box);
    tap(box);
    // Sets the tick without calling onChange, so the next tap unticks the box and adds the last
    // false.
    box->setTicked(true);
    EXPECT_TRUE(box->ticked());
    tap(box);
    EXPECT_EQ(changes, (std::vector{true, false, false}));
}

} // namespace
