#include "app/utils/views/lobby/TextTabs.h"

#include "app/Game.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>
#include <utility>

namespace {

constexpr float kMostTextSize = 32, kCaptionBelowTop = 46, kMargin = 20;
constexpr float kDotAside = 26, kDotBelowTop = 28;
constexpr const char* kDot = "dot";
constexpr Color kChosen{61, 42, 120}, kOther{217, 206, 255};

} // namespace

TextTabs* TextTabs::fill(Node& place, const std::vector<Tab>& tabs)
{
    place.removeChildren();
    auto* row = place.add<TextTabs>(Vec2{0, place.size().height});
    const Size all = place.size();
    for (const Tab& tab : tabs)
        row->addTab(tab, {(all.width + kGap) / float(tabs.size()) - kGap, all.height});
    if (UserData::isArLanguage()) {
        row->setSize(all);
        GlobalViewFlipping(row);
    }
    return row;
}

void TextTabs::markNew(size_t index) const
{
    Node& tab = *captions_[index - 1]->parent();
    Node* dot = tab.add(std::make_unique<Sprite>("#lobby_dot.png"), 10);
    dot->setName(kDot);
    dot->setPosition(UserData::isArLanguage() ? kDotAside : tab.size().width - kDotAside,
                     tab.size().height - kDotBelowTop);
}

void TextTabs::addTab(const Tab& tab, Size size)
{
    auto button = std::make_unique<CheckBoxButton>("", 0, size, "#lobby_tab_off.png", "#lobby_tab_on.png");
    auto* caption = button->add(std::make_unique<Label>(tab.caption, kMostTextSize, GlobalGetFont()), 10);
    caption->fit(size.width - kMargin);
    caption->setPosition(size.width / 2, size.height - kCaptionBelowTop);
    caption->setColor(kOther);
    if (!tab.picture.empty())
        button->add(std::make_unique<Sprite>(tab.picture), 10)->setPosition(caption->position());
    addButton(std::move(button), [this, caption, show = tab.show] {
        if (std::exchange(hasChosen_, true)) // no sound for the first tab: the player has not touched it
            Game::current().sounds.play(Game::current().sounds.click);
        for (Label* each : captions_)
            each->setColor(each == caption ? kChosen : kOther);
        KW::remove(caption->parent()->child(kDot));
        show();
    });
    captions_.push_back(caption);
}
