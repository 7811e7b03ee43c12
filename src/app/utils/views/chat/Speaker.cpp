#include "app/utils/views/chat/Speaker.h"

#include "app/Globals.h"
#include "app/utils/common/TextTools.h"
#include "engine/nodes/Label.h"

namespace {

// Marks that nobody sees: from which side a text reads, and around a part that reads its own way.
constexpr const char* kFromLeft = "\u200e";
constexpr const char* kFromRight = "\u200f";
constexpr const char* kOwnWay = "\u2068";
constexpr const char* kOwnWayEnds = "\u2069";

} // namespace

Label* addSpeaker(Node& row, const std::string& name, float textSize, float width, const std::string& font)
{
    auto* label = row.add<Label>("", textSize, font);
    const auto show = [&](const std::string& shown) {
        label->setText((LANGUAGE == "ar" ? kFromRight : kFromLeft) + (kOwnWay + shown) + kOwnWayEnds + ":");
        return label->size().width <= width;
    };
    show(cutToFit(name, show));
    return label;
}
