#include "app/product/yahtzee/views/common/ItemPopup.h"

#include "app/GlobalFun.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Label.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

void ItemPopup::open(const std::string& layout)
{
    constexpr float kPet = 1.3f, kThing = 2;
    for (const char* sheet : {"yahtzee_packace", "yahtzee_icon"})
        GlobalFun::load(sheet);
    LobbyPopup::open(layout);
    const bool isPet = YahtzeeConfigHelp::getCategory(item_) == ItemCategory::Pet;
    standItem(part("head_node"), item_, isPet ? kPet : kThing, true);
    showText(panel(), "ttf_name", nameOf(item_), kTitleWidth);
}

void ItemPopup::describe(const std::string& box, const std::string& heading, const std::string& text) const
{
    Node& place = part(box);
    place.setVisible(true);
    showText(place, "ttf", YahtzeeConfigHelp::getTip(heading));
    showText(place, "desc", text);
    auto* view = place.find<ScrollView>("view");
    auto* label = place.find<Label>("desc");
    const float height = std::max(label->size().height, view->size().height);
    view->setInnerSize({0, height});
    view->setTouchEnabled(label->size().height > view->size().height);
    label->setPosition(label->position().x, height);
}

} // namespace yahtzee
