#include "app/utils/views/guide/GuideOverlay.h"
#include "app/Globals.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "engine/io/Files.h"
#include "engine/nodes/ColorLayer.h"
#include "support/PictureTest.h"

namespace {

constexpr int kControl = 70;

class GuideOverlayTest : public PictureTest {
protected:
    GuideOverlayTest()
    {
        resetGlobals();
        Files::setRoots({"res", "build/assets"});
        resize({400, 400});
        screen();
    }

    Node* addControl(Node& parent)
    {
        auto* control = parent.add<ColorLayer>(kRed, 255, Size{100, 100});
        control->setPosition(150, 150);
        control->setTag(kControl);
        return control;
    }
    GuideOverlay& explain()
    {
        GuideStep step;
        step.tag = kControl;
        return *scene->add<GuideOverlay>(step, GuideOverlay::Manner{false});
    }
};

TEST_F(GuideOverlayTest, TheControlShinesWholeAndAlone)
{
    Node* control = addControl(*scene);
    control->add<ColorLayer>(kRed, 255, Size{10, 15})->setPosition(45, 100); // a part that reaches beyond the control
    scene->add<ColorLayer>(kGreen, 255, Size{10, 15})->setPosition(251, 190);
    explain();
    advance(1);
    const Image image = picture();
    EXPECT_EQ(at(image, 200, 200), kRed);
    EXPECT_EQ(at(image, 200, 258), kRed);
    EXPECT_LT(at(image, 254, 197).g, 60) << "a neighbour, within the ring";
}

TEST_F(GuideOverlayTest, AFingerMayMissASmallControlByAsMuchAsWithoutAHint)
{
    int clicks = 0;
    Node* control = addControl(*scene);
    control->setSize({50, 50});
    addClickEventListener(control, [&] { ++clicks; });
    addClickEventListener(scene->add<ColorLayer>(kGreen, 255, Size{400, 100}), [&] { clicks += 100; });
    explain().onPress = [](bool isOnControl) { return !isOnControl; };
    advance(1);
    tap({210, 140}); // 10 points beside the control
    EXPECT_EQ(clicks, 1);
    advance(1);
    tap({175, 90});
    EXPECT_EQ(clicks, 1);
}

/// A finger may already be on its way to OK when the hint about SHARE comes.
TEST_F(GuideOverlayTest, ButtonsInWhatStaysInSightWorkAllTheTime)
{
    GuideStep step;
    step.tag = kControl;
    step.spared = kControl + 1;
    int clicks = 0;
    addControl(*scene);
    Node* spared = scene->add<ColorLayer>(kGreen, 255, Size{400, 100});
    spared->setTag(step.spared);
    addClickEventListener(spared->add<ColorLayer>(kRed, 255, Size{100, 100}), [&] { ++clicks; });
    scene->add<GuideOverlay>(step, GuideOverlay::Manner{})->onPress = [](bool isOnControl) { return !isOnControl; };
    tap({50, 50});
    EXPECT_EQ(clicks, 1);
    advance(1);
    tap({50, 50});
    EXPECT_EQ(clicks, 2);
}

TEST_F(GuideOverlayTest, TheControlMayBePressedAndGoBeforeItShines)
{
    Node* control = addControl(*scene);
    GuideOverlay& overlay = explain();
    control->remove();
    EXPECT_NO_THROW(overlay.clearSight());
    addControl(*scene);
    advance(1);
    EXPECT_EQ(overlay.hole(), (Rect{150, 150, 100, 100}));
}

TEST_F(GuideOverlayTest, WhatIsExplainedInAPopupIsShownWhereItComesToRest)
{
    auto* popup = scene->add<Node>();
    popup->setSize({400, 400});
    popup->setAnchor({0.5f, 0.5f});
    popup->setPosition(200, 200);
    addControl(*popup);
    GlobalPopViewAction(popup);
    const GuideOverlay& overlay = explain();
    advance(1);
    EXPECT_EQ(overlay.hole(), (Rect{150, 150, 100, 100}));
}

} // namespace
