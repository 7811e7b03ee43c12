#include "app/utils/common/KW.h"

#include "app/utils/views/common/AutoScrollView.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"
#include "packages/mvc/AppBase.h"

#include <algorithm>

namespace {

constexpr size_t kLogLines = 51;
constexpr int kLogZ = 2320;
constexpr const char* kNoOverlay = "isQuillon";

/// Keeps the last lines clear of the screen's lower edge.
constexpr const char* kFoot = "\n\n\n\n\n\n";

AutoScrollView* logOverlay(ViewBase& scene)
{
    if (!scene.autoScroll && !Preferences::flag(kNoOverlay, false)) {
        const Size screen = Stage::get().size();
        AutoScrollView* overlay = scene.add(std::make_unique<AutoScrollView>(screen, 20), kLogZ);
        overlay->setPosition(screen.width / 2, screen.height / 2);
        scene.autoScroll = overlay;
    }
    return scene.autoScroll.get();
}

} // namespace

void KW::remove(const Ref<Node>& node)
{
    if (node)
        node->remove();
}

void KW::addTo(Node& parent, std::unique_ptr<Node> child, int z)
{
    child->setOpacity(0);
    parent.add(std::move(child), z)->run(fadeIn(1));
}

bool KW::setLog(const std::string& line)
{
    if (!isLog)
        return false;
    if (arr.size() == kLogLines)
        arr.pop_front();
    arr.push_back(line);

    ViewBase* scene = AppBase::getRunningScene();
    AutoScrollView* overlay = scene ? logOverlay(*scene) : nullptr;
    if (!overlay || !overlay->visible())
        return true;
    std::string text;
    for (auto recorded = arr.rbegin(); recorded != arr.rend(); ++recorded)
        text += *recorded + "\n";
    overlay->setString(text + kFoot);
    return true;
}

void GlobalAutoSize(const Ref<Node>& node)
{
    if (!node)
        return;
    const auto fit = [node = node.get()] {
        constexpr float kDesignWidth = 720;
        node->setScale(std::min(Stage::get().size().width / kDesignWidth, 1.0f));
    };
    fit();
    node->whenScreenChanges(fit);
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
