#include "app/utils/common/LanguageHandles.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/Platform.h"
#include "app/utils/common/LabelTTF.h"
#include "app/utils/config/ClientTexts.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"

#include <algorithm>
#include <optional>

namespace {

using TextNames = std::vector<std::string>;

bool contains(const TextNames& names, const std::string& name)
{
    return std::find(names.begin(), names.end(), name) != names.end();
}

std::optional<std::string> gameTip(const std::string& key)
{
    const auto get = Game::current().texts.get;
    return get ? std::optional(get(key)) : std::nullopt;
}

Label* labelOf(Node* node)
{
    auto* button = dynamic_cast<Button*>(node);
    return button ? &button->title() : dynamic_cast<Label*>(node);
}

void show(const Ref<Node>& node, const std::optional<std::string>& text)
{
    if (Label* label = labelOf(node.get())) {
        label->setFont(GlobalGetFont());
        if (text)
            label->setText(*text);
    } else if (auto* field = dynamic_cast<TextField*>(node.get())) {
        field->setFont(GlobalGetFont());
        if (text)
            field->setPlaceholder(*text);
    }
}

void alignRight(const Ref<Node>& node)
{
    if (auto* label = dynamic_cast<Label*>(node.get()); label && LANGUAGE == "ar")
        label->setAlign(HAlign::Right);
}

void flip(const Node& parent, Node& child)
{
    child.setAnchor({1 - child.anchor().x, child.anchor().y});
    child.setPosition(parent.size().width - child.position().x, child.position().y);
    if (dynamic_cast<ScrollView*>(&child))
        child.setScale(-1, child.scaleY());
}

} // namespace

void GlobalLanguageHandle(const Ref<Node>& node, const std::string& keyOrText, bool plain, bool noAlign)
{
    show(node, plain ? keyOrText : gameTip(keyOrText));
    if (!noAlign && Platform::name() == "ios")
        alignRight(node);
}

void GlobalLoadLanguageHandle(const Ref<Node>& node, const std::string& keyOrText, bool plain, bool noAlign)
{
    show(node, plain ? keyOrText : clientTexts.get(keyOrText));
    if (!noAlign && Platform::name() != "android")
        alignRight(node);
}

std::string GlobalGetFont()
{
    if (LANGUAGE == "en" || LANGUAGE == "in")
        return LabelTTF::kFont;
    return LANGUAGE == "cn" ? "Arial" : "";
}

void GlobalEditboxAlignHandle(const Ref<TextField>& field)
{
    if (field)
        field->setAlign(LANGUAGE == "ar" ? HAlign::Right : HAlign::Left);
}

void GlobalViewFlipping(const Ref<Node>& node, const TextNames& recurseNames, const TextNames& excludeNames)
{
    if (!node)
        return;
    for (Node* child : node->children()) {
        if (contains(excludeNames, child->name()))
            continue;
        flip(*node, *child);
        if (contains(recurseNames, child->name()))
            GlobalViewFlipping(child);
    }
}

void GlobalViewFlippingPortion(const Ref<Node>& node, const TextNames& names)
{
    if (!node)
        return;
    for (Node* child : node->children())
        if (contains(names, child->name()))
            flip(*node, *child);
}
