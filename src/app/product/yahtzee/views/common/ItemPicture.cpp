#include "app/product/yahtzee/views/common/ItemPicture.h"

#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/utils/common/Formats.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

void showItem(Sprite& picture, const ItemId& item, float room)
{
    picture.setPicture("#" + YahtzeeConfigHelp::getItemIcon(item));
    const Size size = picture.size();
    if (size.width > 0)
        picture.setScale(room / std::max(size.width, size.height));
}

void standItem(Node& place, const ItemId& item, float scale, bool isAlive)
{
    constexpr float kShadow = 12; // the shadow's height at the bottom of an item's picture
    if (YahtzeeConfigHelp::getCategory(item) == ItemCategory::Pet) {
        place.add<PetAnimation>(item, isAlive)->setScale(scale);
        return;
    }
    auto* picture = place.add<Sprite>("#" + YahtzeeConfigHelp::getItemIcon(item));
    picture->setAnchor({0.5f, 0});
    picture->setPosition(0, -kShadow * scale);
    picture->setScale(scale);
}

std::string countOf(const ItemId& item, int count)
{
    return YahtzeeConfigHelp::itemType(item) ? timesText(count) : NumberFormatInternational(count);
}

std::string nameOf(const ItemId& item)
{
    const ItemConfig* row = YahtzeeConfigHelp::getItemConfig(item);
    return row ? YahtzeeConfigHelp::getTip(row->name) : "";
}

void layInLines(ScrollView& view, size_t columns, Size pitch, float above)
{
    const std::vector<Node*> cells = view.children();
    const size_t lines = (cells.size() + columns - 1) / columns;
    view.setInnerSize({0, 2 * above + pitch.height * float(lines)});
    const float middle = view.size().width / 2, top = view.innerSize().height - above;
    const float side = UserData::isArLanguage() ? -1 : 1;
    for (size_t i = 0; i < cells.size(); ++i)
        cells[i]->setPosition(middle + side * pitch.width * (float(i % columns) - float(columns - 1) / 2),
                              top - pitch.height * (float(i / columns) + 0.5f));
    view.setTouchEnabled(view.innerSize().height > view.size().height);
    view.scrollToTop();
}

} // namespace yahtzee
