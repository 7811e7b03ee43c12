#include "support/PictureTest.h"
#include "support/TemporaryFiles.h"

#include "engine/nodes/Label.h"
#include "engine/ui/CheckBox.h"

namespace {

class ButtonTest : public StageTest {
protected:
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
    below->onClick = [&] { ++reached; };
    tap(button);
    EXPECT_EQ(reached, 0);

    button->setEnabled(false);
    tap(button);
    button->setEnabled(true);
    panel->setVisible(false);
    tap(button);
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
    std::string kept(100, 'x'), seen;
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
    EXPECT_EQ(button->title().position(), (Vec2{100, 60}));
}

TEST_F(ButtonTest, ACheckBoxChangesWithEachTapAndSilentlyByCode)
{
    CheckBox* box = show<CheckBox>(*scene);
    std::vector<bool> changes;
    box->onChange = [&](bool ticked) { changes.push_back(ticked); };
    tap(box);
    tap(box);
    box->setTicked(true);
    EXPECT_TRUE(box->ticked());
    tap(box);
    EXPECT_EQ(changes, (std::vector{true, false, false}));
}

class ButtonPictureTest : public PictureTest {
protected:
    TemporaryFiles files;
};

TEST_F(ButtonPictureTest, ShowsThePictureOfItsState)
{
    const Color red{255, 0, 0}, green{0, 255, 0}, blue{0, 0, 255}, black = Color::black();
    draw("red.png", {"r"}, 40);
    draw("green.png", {"g"}, 40);
    draw("blue.png", {"b"}, 40);
    auto* button = scene->add<CheckBox>("green.png", "blue.png");
    button->setPressedPicture("red.png");
    EXPECT_EQ(button->size(), (Size{40, 40}));
    button->setSize({80, 80});
    button->setPosition(50, 50);
    EXPECT_EQ(shown(12, 50), green);
    EXPECT_EQ(shown(50, 50), green);

    button->setPressZoom(-0.1f);
    stage.touchBegan(0, {50, 50});
    EXPECT_EQ(shown(50, 50), red);
    EXPECT_EQ(shown(12, 50), black) << "smaller while it is pressed";
    stage.touchEnded(0, {50, 50});
    EXPECT_EQ(shown(12, 50), green);
    EXPECT_EQ(shown(50, 50), blue) << "ticked";

    button->setDisabledPicture("red.png");
    button->setEnabled(false);
    EXPECT_EQ(shown(12, 50), red);
    button->setOpacity(0);
    EXPECT_EQ(shown(12, 50), black);
}

} // namespace
