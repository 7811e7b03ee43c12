#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaguakaShowNode.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/ItemCell.h"
#include "app/utils/models/UserData.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr int kClassic = 1001;
constexpr float kPitch = 168, kHeadingWidth = 560;

} // namespace

void YahtzeeGuaguakaShowNode::onEnter()
{
    open("layout/yahtzee/Node_Yahtzee_Ggk_Show.csb");
    say("ttf_title_1", card_ == kClassic ? "YA_TITLE_CLASSIC" : "YA_TITLE_MEGA", kTitleWidth);
    say("ttf_pet", "YA_GGK_SHOW_PET", kHeadingWidth);
    say("ttf_skin", "YA_GGK_SHOW_SKIN", kHeadingWidth);
    say("ttf_gift", "YA_GGK_SHOW_REWARD", kHeadingWidth);
    size_t row = card_ == kClassic ? 0 : 3;
    for (const char* list : {"scrollView_top", "scrollView_center", "scrollView_bottom"})
        fill(list, YahtzeeConfigHelp::guaguaka_show_list().at(row++).icon);
}

void YahtzeeGuaguakaShowNode::fill(const std::string& name, const std::vector<std::string>& items) const
{
    auto& list = part<ScrollView>(name);
    const float width = kPitch * float(items.size());
    list.setInnerSize({width, 0});
    list.setTouchEnabled(width > list.size().width);
    const bool fromRight = UserData::isArLanguage();
    float x = kPitch / 2;
    for (const std::string& item : items) {
        Node* cell = list.add(makeItemCell(item));
        cell->setPosition(fromRight ? list.innerSize().width - x : x, list.size().height / 2);
        x += kPitch;
    }
    if (fromRight)
        list.scrollToRight();
}

} // namespace yahtzee
