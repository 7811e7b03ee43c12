#pragma once

#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/guide/GuideController.h"
#include "tests/support/HallTest.h"

#include <functional>
#include <optional>

/// A player who does what the tutorial shows. `Test` is a HallTest.
template <class Test> class LessonTest : public Test {
protected:
    using Test::Test;

    /// Where the tutorial wants a touch now, if anywhere.
    virtual std::optional<Vec2> wanted() const
    {
        const Node* hint = GuideController::shown();
        if (!hint || !hint->visible())
            return std::nullopt;
        const auto* overlay = dynamic_cast<const GuideOverlay*>(hint);
        if (!overlay)
            return middleOf(*hint);
        if (overlay->hole().empty())
            return std::nullopt; // the control that the hint is about does not show yet
        const Node* finger = hint->find("finger");
        const Rect& hole = overlay->hole();
        return finger ? finger->position() : Vec2{hole.x + hole.width / 2, hole.y + hole.height / 2};
    }
    /// Returns the step that the tutorial waits for, and the hint that was shown last.
    static std::pair<int, int> awaited()
    {
        const GuideController& guide = *GuideController::current();
        return {guide.currentStep, guide.currentStage};
    }

    /// Disturbs the lesson in several ways, one after the other, and checks each time that the lesson goes on. Stops
    /// when a disturbance leads to another step or hint, or ends the hint.
    void disturb()
    {
        const std::pair<const char*, void (LessonTest::*)()> disturbances[] = {
            {"the back key, and NO", &LessonTest::pressBack},
            {"the account is read anew", &LessonTest::readAccount},
            {"another window", &LessonTest::changeWindow},
            {"a press that slides off", &LessonTest::slideOff},
            {"a tap beside", &LessonTest::tapBeside},
            {"a tap beside while a thumb rests", &LessonTest::tapBesideThumb},
            {"the ring's corners", &LessonTest::tapCorners},
        };
        for (const auto& [name, happen] : disturbances) {
            const std::pair<int, int> before = awaited();
            const auto hasLedOn = [this, before] {
                return awaited() != before || !(app->userData->isGuide() || wanted());
            };
            (this->*happen)();
            if (app->userData->isGuide())
                EXPECT_LE(awaited().first, before.first + 1) << name << " at " << before.first;
            if (hasLedOn())
                return;
            ASSERT_TRUE(this->wait([&] { return wanted() || hasLedOn(); })) << name << " at " << before.first;
        }
    }

private:
    void pressBack()
    {
        this->stage.keyReleased(Key::Back);
        this->advance(0.5f);
        if (const auto* question = dynamic_cast<const AlertView*>(Cover::top()))
            this->tap(question->find("btn_cancel"));
    }
    void readAccount()
    {
        const auto isRead = std::make_shared<bool>(false);
        HttpRpcCode::updatePlayerInfo(nullptr, [=](long long) { *isRead = true; });
        EXPECT_TRUE(this->wait([=] { return *isRead; }));
    }
    void changeWindow()
    {
        constexpr Size kWindows[] = {{720, 1280}, {1080, 2400}, {1536, 2048}};
        this->stage.setWindow(kWindows[++window_ % std::size(kWindows)]);
        this->advance(0.5f);
    }
    void slideOff()
    {
        if (const std::optional<Vec2> place = wanted())
            this->drag(*place, {5, 5});
    }
    void tapBeside()
    {
        if (app->userData->isGuide()) // still in the tutorial: later, a tap beside a hint may close it
            this->tap(Vec2{5, 5});
    }
    void tapBesideThumb()
    {
        constexpr float kStep = 80;
        const auto* overlay = dynamic_cast<const GuideOverlay*>(GuideController::shown());
        if (!app->userData->isGuide())
            return;
        const std::pair<int, int> before = awaited();
        const Size screen = this->stage.size();
        this->stage.touchBegan(1, {2, screen.height / 2});
        for (Vec2 place{kStep / 2, kStep / 2}; overlay && place.y < screen.height; place.x += kStep) {
            if (place.x > screen.width)
                place = {kStep / 2, place.y + kStep};
            if (awaited() != before)
                break;
            if (!overlay->hole().contains(place))
                this->tap(place);
        }
        this->stage.touchEnded(1, {2, screen.height / 2});
    }
    /// Taps the corners of the bright area around the control, where a tap may hit the control or miss it.
    void tapCorners()
    {
        constexpr float kInside = 2;
        const auto* overlay = dynamic_cast<const GuideOverlay*>(GuideController::shown());
        if (!overlay || !overlay->visible())
            return;
        const std::pair<int, int> before = awaited();
        const Rect hole = overlay->hole();
        for (const Vec2 corner : {Vec2{hole.x + kInside, hole.y + kInside},
                                  {hole.right() - kInside, hole.y + kInside},
                                  {hole.x + kInside, hole.top() - kInside},
                                  {hole.right() - kInside, hole.top() - kInside}})
            if (awaited() == before)
                this->tap(corner);
    }

    size_t window_ = 0;
};
