#include "app/product/baloot/views/table/RoundFace.h"

#include "app/utils/common/Avatars.h"

namespace baloot {

Node* showRoundFace(Node& node, long long playerId, const std::string& icon, float size)
{
    auto* face = node.add<Node>();
    GlobalLoadHeadHandle(face, playerId, icon, size);
    return face;
}

Node* showFaceInRing(Node& ring, const PlayerInfo& player)
{
    constexpr float kFace = 89;
    Node* face = showRoundFace(ring, player.playerId, player.getIcon(), kFace);
    face->setPosition(ring.size().width / 2, ring.size().height / 2 + 3);
    return face;
}

} // namespace baloot
