#pragma once

#include "app/utils/views/common/CheckBoxButton.h"

#include <vector>

/// Tabs of which one is chosen. Choosing another runs its handler, which shows its page:
///
///     auto* tabs = add<UICheckBoxButtonGroup>(Vec2{40, 900}, 10);
///     tabs->addButton(std::make_unique<CheckBoxButton>(...), [this] { showEarnings(); });
///     tabs->setDefaultItem(1);
class UICheckBoxButtonGroup : public Node {
public:
    /// `startPos` is the upper left corner of the first tab.
    explicit UICheckBoxButtonGroup(Vec2 startPos = {}, float spacing = 0) : next_(startPos), spacing_(spacing) {}

    CheckBoxButton* addButton(std::unique_ptr<CheckBoxButton> button, std::function<void()> handler = nullptr);
    /// Chooses a tab, counted from 1; the first one if there is no such tab. Does nothing if it is already chosen.
    void setDefaultItem(int index = 1);
    /// The chosen tab, counted from 1; 0 before the first choice.
    int getCurrentSelectedIndex() const { return currentSelectedIndex_; }

private:
    void onButtonStateChanged(int index);

    std::vector<CheckBoxButton*> buttons_;
    std::vector<std::function<void()>> handlers_;
    int currentSelectedIndex_ = 0;
    Vec2 next_;
    float spacing_;
};
