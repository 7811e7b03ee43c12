#include "app/utils/views/chat/PhraseRow.h"

#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"

#include <algorithm>

namespace {

constexpr float kBeforeFirst = 14, kBetween = 12;
constexpr float kAroundText = 34, kNarrowest = 100;

float widthOf(const Node& phrase)
{
    const Node* sign = phrase.find("wave");
    const float text = phrase.find<Label>("ttf")->size().width;
    return std::max(kNarrowest, text + kAroundText + (sign ? sign->size().width + kBetween : 0));
}

} // namespace

PhraseRow::PhraseRow(Node& row) : node(row), phrases_(*row.find<ScrollView>("phrases"))
{
    phrases_.onScroll = [this] { fade(); };
    row.whenScreenChanges([this] { place(); });
}

void PhraseRow::place()
{
    const std::vector<Node*> phrases = phrases_.children();
    float length = 2 * kBeforeFirst - kBetween;
    for (Node* phrase : phrases) {
        phrase->setSize({widthOf(*phrase), phrase->size().height});
        length += phrase->size().width + kBetween;
    }
    phrases_.setInnerSize({length, 0});
    const Size inner = phrases_.innerSize();
    const bool fromRight = UserData::isArLanguage();
    float at = kBeforeFirst;
    for (Node* phrase : phrases) {
        const float middle = at + phrase->size().width / 2;
        phrase->setPosition(fromRight ? inner.width - middle : middle, inner.height / 2);
        at += phrase->size().width + kBetween;
    }
    phrases_.scrollTo({fromRight ? 100.0f : 0.0f, 0});
    fade();
}

void PhraseRow::fade()
{
    constexpr float kFull = 40;
    const float left = -phrases_.offset().x, right = phrases_.innerSize().width - phrases_.size().width - left;
    const bool fromRight = UserData::isArLanguage();
    const auto show = [&](const char* name, float hidden) {
        node.find(name)->setOpacity(255 * std::clamp(hidden / kFull, 0.0f, 1.0f));
    };
    show("before", fromRight ? right : left);
    show("behind", fromRight ? left : right);
}
