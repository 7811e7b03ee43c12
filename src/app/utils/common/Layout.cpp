#include "app/utils/common/Layout.h"

#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

constexpr float kDesignWidth = 720, kDesignHeight = 1280;

std::unique_ptr<Node> fitted(std::unique_ptr<Node> root, std::function<void(Node& root, Size screen)> fit)
{
    fit(*root, Stage::get().size());
    root->whenScreenChanges([node = root.get(), fit = std::move(fit)] { fit(*node, Stage::get().size()); });
    return root;
}

void stretchBackground(const Node& root)
{
    Node* back = root.childCount() ? root.children().front() : nullptr;
    if (dynamic_cast<Sprite*>(back) && back->size().height >= kDesignHeight)
        Layout::stretch(*back);
}

} // namespace

std::unique_ptr<Node> Layout::loadNode(const std::string& path)
{
    std::unique_ptr<Node> root = LayoutFile::load(path);
    if (!root)
        root = std::make_unique<Node>();
    root->setTag(-1);
    return root;
}

std::unique_ptr<Node> Layout::loadLayer(const std::string& path)
{
    std::unique_ptr<Node> root = fitted(loadNode(path), [](Node& root, Size screen) { root.setSize(screen); });
    stretchBackground(*root);
    return root;
}

std::unique_ptr<Node> Layout::loadPopup(const std::string& path)
{
    return fitted(loadNode(path), [](Node& root, Size screen) {
        const float scale = std::min(screen.width / kDesignWidth, 1.0f);
        root.setSize({screen.width / scale, screen.height / scale});
        root.setScale(scale);
    });
}

void Layout::stretch(Node& back)
{
    if (back.size().width > 0) // 0 if the picture is missing
        back.fitToScreen([&back] { back.setScale(std::max(Stage::get().size().width / back.size().width, 1.0f), 1); });
}
