#include "app/utils/common/KW.h"

#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"

#include <algorithm>

void KW::remove(const Ref<Node>& node)
{
    if (node)
        node->remove();
}

void GlobalAutoSize(const Ref<Node>& node)
{
    if (!node)
        return;
    node->fitToScreen([node = node.get()] {
        constexpr float kDesignWidth = 720;
        node->setScale(std::min(Stage::get().size().width / kDesignWidth, 1.0f));
    });
}

void GlobalUpdateSpriteFrame(const Ref<Node>& widget, const std::string& frameName)
{
    const FramePtr frame = Pictures::frame(frameName);
    if (!widget || !frame)
        return;
    if (auto* sprite = dynamic_cast<Sprite*>(widget.get()))
        return sprite->setFrame(frame);
    if (auto* image = dynamic_cast<NineSlice*>(widget.get()))
        image->setFrame(frame);
    else if (auto* button = dynamic_cast<Button*>(widget.get()))
        button->setPicture("#" + frameName);
    widget->setSize(frame->size);
}

bool image_file_ok(const std::string& path)
{
    return Pictures::find(path) != nullptr;
}
