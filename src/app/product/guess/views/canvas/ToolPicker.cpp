#include "app/product/guess/views/canvas/ToolPicker.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace guess {

namespace {

constexpr size_t kMostInRow = 6;
constexpr float kOneRow = 200, kTwoRows = 260;
constexpr float kMargin = 26;
constexpr Color kWarning{241, 80, 69};

} // namespace

ToolPicker::ToolPicker(float bottom, std::vector<Choice> choices, int chosen, std::function<void(int)> onChosen)
    : bottom_(bottom), choices_(std::move(choices)), chosen_(chosen), onChosen_(std::move(onChosen))
{
}

void ToolPicker::onEnter()
{
    node_bg = add(Layout::loadNode("layout/guess/Picker.csb"));
    node_bg->setAnchor({0, 0});
    node_bg->setPosition(0, bottom_);
    TouchListener onTools; // a tap on another tool opens it at once; a tap on the page only closes the panel
    onTools.began = [this](const Touch& touch) {
        if (touch.position.y < bottom_)
            letTouchesThrough();
        return false;
    };
    node_bg->listenTouch(std::move(onTools));
    std::vector<Node*> items;
    for (const Choice& choice : choices_) {
        Node* item = node_bg->add(Layout::loadNode("layout/guess/PickerItem.csb"));
        items.push_back(item);
        item->find("selected")->setVisible(choice.id == chosen_);
        item->find<Sprite>("icon")->setPicture("#" + choice.icon + ".png");
        auto* name = item->find<Label>("text_name");
        name->setText(choice.name);
        if (choice.isWarning)
            name->setColor(kWarning);
        addClickEventListener(item, [this, id = choice.id] {
            const auto onChosen = onChosen_;
            remove();
            notify(onChosen, id);
        });
    }
    node_bg->fitToScreen([this, items] {
        node_bg->setSize({Stage::get().size().width, choices_.size() > kMostInRow ? kTwoRows : kOneRow});
        for (size_t i = 0; i < items.size(); ++i)
            items[i]->setPosition(placeOf(i));
    });
}

Vec2 ToolPicker::placeOf(size_t index) const
{
    const Size panel = node_bg->size();
    const size_t rows = choices_.size() > kMostInRow ? 2 : 1, inRow = choices_.size() / rows;
    float x = kMargin + (panel.width - 2 * kMargin) * (float(index % inRow) + 0.5f) / float(inRow);
    if (UserData::isArLanguage())
        x = panel.width - x;
    return {x, panel.height * (rows == 1 ? 0.6f : index < inRow ? 0.7f : 0.36f)};
}

} // namespace guess
