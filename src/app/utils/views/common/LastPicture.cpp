#include "app/utils/views/common/LastPicture.h"

#include "engine/render/Renderer.h"
#include "engine/render/Snapshot.h"
#include "engine/scene/Opening.h"
#include "engine/scene/Stage.h"

std::unique_ptr<Sprite> lastPictureOf(const Node& view)
{
    if (!Renderer::current() || !view.visible() || !view.parent()->visibleOnStage() || Opening::lacksPicture(view))
        return nullptr;
    const Size size = Stage::get().size();
    Snapshot picture(size, Stage::get().pixelsPerPoint() / 2); // drawn in a quarter of a frame's time
    picture.draw(view.children());
    auto sprite = std::make_unique<Sprite>(picture.frame());
    sprite->setPosition(size.width / 2, size.height / 2);
    return sprite;
}
