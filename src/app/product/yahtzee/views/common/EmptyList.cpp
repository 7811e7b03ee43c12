#include "app/product/yahtzee/views/common/EmptyList.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/ui/ScrollView.h"

namespace yahtzee {

void explainEmptyList(ScrollView& list, const char* key)
{
    // As large as the list, to hold the notice in the middle: a ListView would place the notice itself at the top
    Node* place = list.add<Node>();
    place->setSize(list.size());
    Node* notice = place->add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_Friends_Empty.csb"));
    notice->setPosition(place->size().width / 2, place->size().height / 2);
    showText(*notice, "ttf", YahtzeeConfigHelp::getTip(key));
}

} // namespace yahtzee
