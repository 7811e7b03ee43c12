#pragma once

#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

inline void addSky(Node& scene)
{
    auto* sky = scene.add<Sprite>("common/sky.png");
    sky->fitToScreen([sky] {
        const Size screen = Stage::get().size();
        sky->setPosition(screen.width / 2, screen.height / 2);
        sky->setSize({screen.width, sky->size().height});
    });
}
