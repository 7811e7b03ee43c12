#include "app/product/baloot/views/table/RoundFace.h"

#include "app/utils/common/Avatars.h"
#include "engine/nodes/Clip.h"

namespace baloot {

Node* showRoundFace(Node& node, long long playerId, const std::string& icon, float size)
{
    auto shape = std::make_unique<Sprite>("#baloot_gh_time_bg.png");
    shape->setSize({size, size});
    auto* face = node.add<Clip>(std::move(shape));
    GlobalLoadHeadHandle(face, playerId, icon, size);
    return face;
}

} // namespace baloot
