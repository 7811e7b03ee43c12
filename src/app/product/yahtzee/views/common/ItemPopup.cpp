#include "app/product/yahtzee/views/common/ItemPopup.h"

#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/LongText.h"
#include "app/utils/common/ShowText.h"
#include "engine/ui/ScrollView.h"

namespace yahtzee {

void ItemPopup::open(const std::string& layout)
{
    constexpr float kPet = 1.3f, kThing = 1.7f, kAboveRibbon = 86;
    LobbyPopup::open(layout);
    const bool isPet = YahtzeeConfigHelp::getCategory(item_) == ItemCategory::Pet;
    Node& stand = part("head_node");
    if (!isPet)
        stand.setPosition(stand.position() + Vec2{0, kAboveRibbon});
    standItem(stand, item_, isPet ? kPet : kThing, true);
    showText(panel(), "ttf_name", nameOf(item_), kTitleWidth);
}

void ItemPopup::describe(const std::string& box, const std::string& heading, const std::string& text) const
{
    Node& place = part(box);
    place.setVisible(true);
    showText(place, "ttf", YahtzeeConfigHelp::getTip(heading));
    showLongText(*place.find<ScrollView>("view"), "desc", text);
}

} // namespace yahtzee
