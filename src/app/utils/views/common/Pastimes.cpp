#include "app/utils/views/common/Pastimes.h"

#include "engine/scene/Node.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/Cover.h"

void catchLateFinger(Node& scene)
{
    constexpr int kTop = 1000;
    constexpr float kLate = 0.5f;
    Node* guard = scene.add(std::make_unique<Node>(), kTop);
    TouchListener listener;
    listener.began = [](const Touch&) { return true; };
    listener.keeps = [](Vec2) { return true; };
    guard->listenTouch(std::move(listener));
    guard->run(sequence(wait(kLate), removeSelf()));
}

void closePastimes(Node& scene)
{
    if (Cover::closePastimes())
        catchLateFinger(scene);
}

void closePastimesInTime(Node& scene)
{
    Stage::get().setTextTarget(nullptr, nullptr); // a chat in which nobody writes is a pastime
    closePastimes(scene);
}
