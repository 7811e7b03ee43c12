#include "app/utils/views/common/PlayerSlot.h"

#include "app/MyApp.h"
#include "app/utils/common/Avatars.h"
#include "engine/nodes/Clip.h"

namespace {

void setVisible(Node& slot, const char* name, bool visible)
{
    if (Node* part = slot.find(name))
        part->setVisible(visible);
}

} // namespace

Sprite* showPlayerInSlot(Node& slot, long long playerId, const std::string& icon, std::unique_ptr<Node> mask)
{
    const bool mine = app->gameUser && app->gameUser->playerId == playerId;
    setVisible(slot, "head_box_my", mine);
    setVisible(slot, "head_box_other", !mine);
    setVisible(slot, "stand_up", false);
    Node* place = slot.find("head_node");
    if (!place)
        return nullptr;
    const float size = mask->size().width;
    place->removeChildren();
    return GlobalLoadGuessHeadHandle(place->add<Clip>(std::move(mask)), playerId, icon, size);
}
