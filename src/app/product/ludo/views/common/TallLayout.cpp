#include "app/product/ludo/views/common/TallLayout.h"

#include "engine/scene/Stage.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kPhoneWidth = 576;

bool isTall()
{
    const Size screen = Stage::get().size();
    return screen.height >= screen.width * 2;
}

} // namespace

void fitToPhone(Node& node)
{
    node.fitToScreen([&node] { node.setScale(std::min(Stage::get().size().width / kPhoneWidth, 1.0f)); });
}

void fitToMatch(Node& node)
{
    node.fitToScreen([&node, isForPhone = isTall()] {
        constexpr float kDesignWidth = 720;
        const float width = isForPhone && !isTall() ? kPhoneWidth : Stage::get().size().width;
        node.setScale(std::min(width / kDesignWidth, 1.0f));
    });
}

std::string matchLayout()
{
    return isTall() ? "layout/ludo/Scene_Ludo_Game_Tall.csb" : "layout/ludo/Scene_Ludo_Game.csb";
}

} // namespace ludo
