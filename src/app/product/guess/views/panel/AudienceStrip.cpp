#include "app/product/guess/views/panel/AudienceStrip.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "app/utils/views/party/FaceRow.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace guess {

namespace {

constexpr float kNameWidth = 74;

} // namespace

void AudienceStrip::onEnter()
{
    Node* layout = add(Layout::loadNode("layout/guess/Node_Guess_Audience.csb"));
    layout->setSize({size_.width, size_.height > 0 ? size_.height : layout->size().height});
    node_bg = layout->find("audience_bg");
    const bool canStandUp = room_.room_state == 0;
    Node &line = *node_bg->find("line"), &place = *node_bg->find("node_standUp");
    line.setVisible(canStandUp);
    place.setVisible(canStandUp);
    faces_ = node_bg->add<FaceRow>();
    faces_->fill(*node_bg, canStandUp ? &line : nullptr);
    showViewers();
}

void AudienceStrip::showViewers()
{
    showOwnPlace();
    faces_->removeChildren();
    const bool hasOwnPlace = node_bg->find("node_standUp")->visible();
    for (const auto& [id, viewer] : room_.viewerInfo) {
        if (hasOwnPlace && id == room_.playerId)
            continue;
        std::unique_ptr<Node> place = Layout::loadNode("layout/guess/Node_Guess_Viewer.csb");
        fill(*place, *room_.getViewerInfo(id));
        faces_->addFace(std::move(place));
    }
}

void AudienceStrip::showOwnPlace()
{
    Node& place = *node_bg->find("node_standUp");
    const PartyPlayer* viewer = room_.getViewerInfo(room_.playerId);
    if (viewer)
        return fill(place, *viewer);
    place.find("head_box_other")->setVisible(false);
    place.find("name_bg")->setVisible(false);
    place.find("stand_up")->setVisible(true);
    addClickEventListener(place.find("player_bg"), [this] { standUp(); });
}

void AudienceStrip::fill(Node& place, const PartyPlayer& viewer)
{
    showPlayerInSlot(place, viewer.playerId, viewer.getIcon());
    place.find<Sprite>("img_sex")->setPicture(viewer.sex == 1 ? "#draw_hall_nan.png" : "#draw_hall_nv.png");
    auto* name = place.find<Label>("text_name");
    name->setFont("");
    showFitting(*name, viewer.nickname, kNameWidth);
    addClickEventListener(place.find("player_bg"), [this, id = viewer.playerId] { notify(onTap_, id); });
}

void AudienceStrip::standUp()
{
    if (!room_.line->isConnected())
        return;
    node_bg->find("node_standUp")->find("player_bg")->isClickable = false;
    room_.ask(StandUp());
    notify(onStoodUp);
    AlertView::toast(GuessConfigHelp::getTip("GUESS_TIP18"));
}

} // namespace guess
