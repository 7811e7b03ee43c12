#include "app/utils/views/chat/Speaker.h"

#include "app/utils/common/Placeholders.h"
#include "app/utils/common/TextTools.h"
#include "engine/nodes/Label.h"

Label* addSpeaker(Node& row, const std::string& name, float textSize, float width, const std::string& font)
{
    auto* label = row.add<Label>("", textSize, font);
    const auto show = [&](const std::string& shown) {
        label->setText(readingMark() + ownWay(shown) + ":");
        return label->size().width <= width;
    };
    show(cutToFit(name, show));
    return label;
}
