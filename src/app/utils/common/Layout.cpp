#include "app/utils/common/Layout.h"

#include "engine/layout/LayoutFile.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr float kDesignWidth = 720;
constexpr float kNarrow = 640;
constexpr float kWide = 800;

std::unique_ptr<Node> fitted(std::unique_ptr<Node> root, Size size)
{
    root->setSize(size);
    LayoutFile::fit(*root);
    return root;
}

} // namespace

std::unique_ptr<Node> Layout::loadNode(const std::string& path)
{
    Pictures::loadSheet("common/kit"); // all layouts are made of it
    std::unique_ptr<Node> root = LayoutFile::load(path);
    if (!root)
        root = std::make_unique<Node>();
    root->setTag(-1);
    return root;
}

std::unique_ptr<Node> Layout::loadLayer(const std::string& path)
{
    return fitted(loadNode(path), Stage::get().size());
}

std::unique_ptr<Node> Layout::loadPopup(const std::string& path)
{
    const Size screen = Stage::get().size();
    const float scale = std::min(screen.width / kDesignWidth, 1.0f);
    std::unique_ptr<Node> root = fitted(loadNode(path), {screen.width / scale, screen.height / scale});
    root->setScale(scale);
    return root;
}

std::unique_ptr<Node> Layout::loadLayerAuto(const std::string& path, bool centre)
{
    const Size screen = Stage::get().size();
    if (screen.width > kNarrow && !(centre && screen.width > kWide))
        return loadLayer(path);
    std::unique_ptr<Node> root = fitted(loadNode(path), {kDesignWidth, screen.height});
    root->setPosition((screen.width - kDesignWidth) / 2, root->position().y);
    return root;
}
