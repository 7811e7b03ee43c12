#include "app/product/yahtzee/views/common/ItemCell.h"

#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

std::unique_ptr<Node> makeItemCell(const ItemId& item)
{
    constexpr float kPicture = 172, kSkillWidth = 76;
    auto cell = Layout::loadNode("layout/yahtzee/Node_Yahtzee_Package_Cell.csb");
    showItem(*cell->find<Sprite>("icon"), item, kPicture);
    const PetConfig* pet = YahtzeeConfigHelp::getPetConfig(item);
    const bool hasSkill = pet && pet->skillId;
    if (hasSkill)
        cell->find<Sprite>("bg")->setPicture("#yahtzee_packace_kuang_withskill.png");
    cell->find("skill")->setVisible(hasSkill);
    showText(*cell->find("skill"), "ttf", YahtzeeConfigHelp::getTip("YA_PVE_SKILL"), kSkillWidth);
    return cell;
}

} // namespace yahtzee
