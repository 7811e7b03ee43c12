#include "app/utils/views/common/FrameFigures.h"

#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

#include <memory>
#include <utility>

namespace {

struct Figures {
    int frames = 0;
    Ref<Label> label;

    void show()
    {
        constexpr int kZ = 10000;
        const std::string text = std::to_string(std::exchange(frames, 0)) + " fps";
        Scene* scene = Stage::get().scene();
        if (!label && scene) {
            label = scene->add(std::make_unique<Label>("", 20), kZ);
            label->setAnchor({0, 0});
            label->setPosition(8, 8);
        }
        if (label)
            label->setText(text);
    }
};

} // namespace

void showFrameFigures()
{
    const auto figures = std::make_shared<Figures>();
    Scheduler& scheduler = Stage::get().scheduler();
    scheduler.schedule([figures] { ++figures->frames; }, 0);
    scheduler.schedule([figures] { figures->show(); }, 1);
}
