#include "app/utils/views/common/PlayerSlot.h"

#include "app/MyApp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/models/BaseUser.h"
#include "engine/nodes/Sprite.h"

namespace {

constexpr float kFace = 72;

void setVisible(Node& slot, const char* name, bool visible)
{
    if (Node* part = slot.find(name))
        part->setVisible(visible);
}

} // namespace

Sprite* showPlayerInSlot(Node& slot, long long playerId, const std::string& icon)
{
    const bool mine = app->gameUser && app->gameUser->playerId == playerId;
    setVisible(slot, "head_box_my", mine);
    setVisible(slot, "head_box_other", !mine);
    setVisible(slot, "stand_up", false);
    return GlobalLoadHeadHandle(slot.find("head_node"), playerId, icon, kFace);
}
