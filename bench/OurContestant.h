/*
 * Runs a scene of our engine as a contestant: a subclass fills the scene in its constructor, and
 * each frame calls its `change` before the stage moves on and is drawn.
 */
#pragma once

#include "bench/Contest.h"
#include "engine/platform/Headless.h"
#include "engine/scene/Stage.h"

class OurContestant : public Contestant {
public:
    OurContestant()
    {
        stage_.setDesign({kWidth, kHeight}, Stage::Fit::Height);
        stage_.setWindow({kWidth, kHeight});
        scene_ = stage_.show(std::make_unique<Scene>());
        stage_.advance(0);
    }
    void frame(int number) final
    {
        change(number);
        stage_.advance(1 / 30.0f);
        screen_.draw(stage_);
    }
    void save(const std::string& path) final { screen_.picture(stage_).savePng(path); }

protected:
    virtual void change(int number) = 0;
    Scene& scene() { return *scene_; }

private:
    Headless screen_;
    Stage stage_;
    /* Not owned: the constructor moved the scene into `stage_`. */
    Scene* scene_;
};
