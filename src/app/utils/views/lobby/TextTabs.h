#pragma once

#include "app/utils/views/common/UICheckBoxButtonGroup.h"
#include "engine/base/Geometry.h"

#include <functional>
#include <string>

class Label;

constexpr float kTabsHeight = 84;

/// The tabs above the content of a popup.
class TextTabs : public UICheckBoxButtonGroup {
public:
    struct Tab {
        std::string caption;
        std::function<void()> show;
        /// A picture in the place of the caption.
        std::string picture{};
    };
    /// Replaces what is in `place` by these tabs. None is chosen yet.
    static TextTabs* fill(Node& place, const std::vector<Tab>& tabs);
    /// Shows a dot on a tab, counted from 1, until the player chooses it.
    void markNew(size_t index) const;

    explicit TextTabs(Vec2 corner) : UICheckBoxButtonGroup(corner, kGap) {}

private:
    static constexpr float kGap = 8;

    void addTab(const Tab& tab, Size size);

    std::vector<Label*> captions_;
    bool hasChosen_ = false;
};
