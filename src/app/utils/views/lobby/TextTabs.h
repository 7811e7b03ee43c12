#pragma once

#include "app/utils/views/common/UICheckBoxButtonGroup.h"
#include "engine/base/Geometry.h"

#include <functional>
#include <string>

class Label;

/// Of the room that they take above the paper.
constexpr float kTabsHeight = 84;

/// The tabs above the paper of a popup. They fill the place that the layout has for them, from right to left in Arabic.
class TextTabs : public UICheckBoxButtonGroup {
public:
    struct Tab {
        std::string caption;
        std::function<void()> show;
        /// In the place of a caption.
        std::string picture{};
    };
    /// Takes the place of what is in `place`. None is chosen yet.
    static TextTabs* fill(Node& place, const std::vector<Tab>& tabs);

    explicit TextTabs(Vec2 corner) : UICheckBoxButtonGroup(corner, kGap) {}

private:
    static constexpr float kGap = 8;

    void addTab(const Tab& tab, Size size);

    std::vector<Label*> captions_;
    bool hasChosen_ = false;
};
