#include "app/utils/common/ShowText.h"

#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/TextTools.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"

void showText(const Node& view, const std::string& name, const std::string& text, float width)
{
    Node* node = view.find(name);
    GlobalLoadLanguageHandle(node, text, true, true);
    auto* button = dynamic_cast<Button*>(node);
    Label* label = button ? &button->title() : dynamic_cast<Label*>(node);
    if (label && width > 0)
        label->fit(width);
}

void showFitting(Label& label, const std::string& text, float width)
{
    constexpr float kLeastShare = 0.8f;
    const Size box = label.box();
    label.setBox({}); // without a box, since a long text would wrap in it
    const auto show = [&](const std::string& shown) {
        label.setText(shown);
        return label.size().width <= width;
    };
    label.setText(text);
    label.fit(width, kLeastShare);
    show(cutToFit(text, show));
    label.setBox(box);
}
