#include "app/utils/views/common/UICheckBoxButtonGroup.h"

#include <utility>

CheckBoxButton* UICheckBoxButtonGroup::addButton(std::unique_ptr<CheckBoxButton> button, std::function<void()> handler)
{
    CheckBoxButton* added = add(std::move(button));
    added->setAnchor({0, 1});
    added->setPosition(next_);
    next_.x += added->size().width + spacing_;
    buttons_.push_back(added);
    handlers_.push_back(std::move(handler));
    added->addEventListener([this, index = int(buttons_.size())] { onButtonStateChanged(index); });
    return added;
}

void UICheckBoxButtonGroup::setDefaultItem(int index)
{
    if (buttons_.empty())
        return;
    const bool known = index >= 1 && index <= int(buttons_.size());
    buttons_[known ? index - 1 : 0]->setSelected();
}

void UICheckBoxButtonGroup::onButtonStateChanged(int index)
{
    if (std::exchange(currentSelectedIndex_, index) == index)
        return;
    for (CheckBoxButton* button : buttons_)
        if (button != buttons_[index - 1])
            button->setDefault();
    if (const auto handler = handlers_[index - 1])
        handler();
}
