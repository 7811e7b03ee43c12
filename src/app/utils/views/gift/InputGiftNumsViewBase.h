#pragma once

#include "app/utils/views/common/PopUpBase.h"

class TextField;

/// Asks how many gifts it shall be: a number of up to four digits. Looks as the game that runs wants it (GiftStyle).
class InputGiftNumsViewBase : public PopUpBaseMask {
public:
    /// The count is at least 1. Closing the popup another way does not call back.
    explicit InputGiftNumsViewBase(std::function<void(int count)> callback);

protected:
    void onEnter() override;

private:
    void onChanged();
    void onCancleClickHandle();

    std::function<void(int)> callback_;
    TextField* edit_ttf_ = nullptr;
    int nums_ = 1;
};
