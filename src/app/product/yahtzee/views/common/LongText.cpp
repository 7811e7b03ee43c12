#include "app/product/yahtzee/views/common/LongText.h"

#include "app/product/yahtzee/views/common/ColouredText.h"
#include "engine/nodes/Label.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace yahtzee {

void showLongText(ScrollView& view, const std::string& name, const std::string& text)
{
    showColoured(view, name, text);
    Node* label = view.find(name);
    const float height = std::max(label->size().height, view.size().height);
    const bool isLong = height > view.size().height;
    view.setInnerSize({0, height});
    view.setTouchEnabled(isLong);
    view.setBar(isLong);
    label->setPosition(label->position().x, height);
}

} // namespace yahtzee
