#include "app/product/spy/views/audience/SpyAudienceView.h"

#include "app/product/spy/model/Questions.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/party/FaceRow.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace spy {

void SpyAudienceView::onEnter()
{
    Node* strip = add(Layout::loadNode("layout/spy/Layer_Spy_AudienceView.csb"));
    strip->setPosition(0, 0);
    setSize(strip->size());
    const bool isWaiting = room_.room_state == 0;
    Node& slot = *strip->find("node_standUp");
    Node& line = *strip->find("line");
    slot.setVisible(isWaiting);
    line.setVisible(isWaiting);
    if (isWaiting)
        showWay(slot);

    auto* faces = strip->add<FaceRow>();
    faces->fill(*strip, isWaiting ? &line : nullptr);
    for (const auto& [id, viewer] : room_.viewerInfo) {
        if (id == room_.playerId && isWaiting)
            continue; // the player's own face is already in front
        std::unique_ptr<Node> head = Layout::loadNode("layout/spy/Node_Spy_HeadIcon.csb");
        showViewer(*head, *viewer);
        faces->addFace(std::move(head));
    }
}

/// Shows the player's own place in the strip: their face, or a button that leads there from their seat.
void SpyAudienceView::showWay(Node& slot)
{
    const bool isSeated = room_.isSeated(room_.playerId);
    slot.find("stand_up")->setVisible(isSeated);
    slot.find("name_ttf")->setVisible(!isSeated);
    if (const BasePlayer* me = room_.getMyInfo(); me && !isSeated)
        showViewer(slot, *me);
    else if (isSeated)
        addClickEventListener(slot.find("icon_bg"), [this] { room_.ask(AskToWatch()); });
}

void SpyAudienceView::showViewer(const Node& slot, const BasePlayer& viewer)
{
    constexpr float kNameWidth = 92, kFace = 72;
    Node& place = *slot.find("icon_bg");
    GlobalLoadHeadHandle(&place, viewer.playerId, viewer.getIcon(), kFace, false,
                         {place.size().width / 2, place.size().height / 2});
    showFitting(*place.find<Label>("name_ttf"), viewer.nickname, kNameWidth);
}

} // namespace spy
