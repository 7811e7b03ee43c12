#include "app/product/baloot/views/table/RoundFace.h"

#include "app/utils/common/Avatars.h"

namespace baloot {

Node* showRoundFace(Node& node, long long playerId, const std::string& icon, float size)
{
    auto* face = node.add<Node>();
    GlobalLoadHeadHandle(face, playerId, icon, size);
    return face;
}

} // namespace baloot
