#include "app/product/ludo/views/common/TallLayout.h"

#include "engine/scene/Stage.h"

#include <algorithm>

namespace ludo {

void fitToPhone(Node& node)
{
    constexpr float kWidth = 576;
    node.fitToScreen([&node] { node.setScale(std::min(Stage::get().size().width / kWidth, 1.0f)); });
}

std::string matchLayout()
{
    const Size screen = Stage::get().size();
    return screen.height >= screen.width * 2 ? "layout/ludo/Scene_Ludo_Game_Tall.csb"
                                             : "layout/ludo/Scene_Ludo_Game.csb";
}

} // namespace ludo
