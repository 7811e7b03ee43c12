#include "app/product/yahtzee/views/common/ColouredText.h"

#include "app/utils/common/Markup.h"
#include "app/utils/common/RichText.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Label.h"

namespace yahtzee {

/// Lays a coloured text over the label, which becomes invisible. The label keeps the words, since they decide its size
/// and position.
void showColoured(const Node& view, const std::string& name, const std::string& text)
{
    auto& label = *view.find<Label>(name);
    std::string words;
    for (const Markup::Run& run : Markup::parseString(text, label.color()))
        words += run.text;
    showText(view, name, words);
    label.removeChildren();
    label.setOpacity(words == text ? 255 : 0);
    if (words == text)
        return;
    label.setCascadesOpacity(false);
    const Size size = label.size();
    auto* coloured = label.add<RichText>(text, label.textSize(), label.color(), size.width, label.font());
    coloured->setAlign(label.align());
    coloured->setPosition(size.width / 2, size.height / 2);
}

} // namespace yahtzee
