/*
 * Gives each test a stage with an empty scene, and drives it by hand. Touches go in as finger 0,
 * and a gesture ends with a step of no time, so that the stage runs once more without the clock
 * moving on.
 */
#pragma once

#include "engine/base/Errors.h"
#include "engine/render/PictureReader.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

/// A stage without a window, on which time passes as the test says. An error that nobody caught fails the test, unless
/// the test takes it out of `errors`.
class StageTest : public testing::Test {
protected:
    StageTest()
    {
        PictureReader::pace = PictureReader::Pace::AtOnce;
        setErrorReporter([this](const ErrorReport& report) { errors.push_back(report); });
        scene = stage.show(std::make_unique<Scene>("test"));
        advance(0);
    }
    ~StageTest() override
    {
        PictureReader::pace = PictureReader::Pace::Beside;
        // The reporter holds `this`, so it must go before the fixture does.
        setErrorReporter(nullptr);
        for (const ErrorReport& report : errors)
            ADD_FAILURE() << "uncaught: " << report.message << "\n" << report.stack;
    }

    void advance(float seconds)
    {
        constexpr float kFrame = 1 / 30.0f;
        // 0.1 seconds become three frames: two in the loop, and the rest in the last step. The
        // tolerance keeps a rounding error from adding a tiny fourth. advance(0) still makes one
        // step.
        for (; seconds > kFrame * 1.001f; seconds -= kFrame)
            stage.advance(kFrame);
        stage.advance(seconds);
    }

    void tap(Vec2 point)
    {
        stage.touchBegan(0, point);
        stage.touchEnded(0, point);
        stage.advance(0);
    }
    void tap(const Node* node)
    {
        ASSERT_NE(node, nullptr) << "nothing to tap";
        tap(middleOf(*node));
    }
    void drag(Vec2 from, Vec2 to)
    {
        stage.touchBegan(0, from);
        // Ten moves, a frame apart: a drag over 100 points goes 10 points a frame and lasts a
        // third of a second.
        for (int step = 1; step <= 10; ++step) {
            stage.touchMoved(0, from + (to - from) * (step / 10.0f));
            advance(1 / 30.0f);
        }
        stage.touchEnded(0, to);
        stage.advance(0);
    }
    void type(const std::string& text)
    {
        ASSERT_NE(stage.textTarget(), nullptr) << "no field has the keyboard";
        stage.textTarget()->typeText(text);
    }

    Stage stage;
    Scene* scene = nullptr;
    std::vector<ErrorReport> errors;
};
