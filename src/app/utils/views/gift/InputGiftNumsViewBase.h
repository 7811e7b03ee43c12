#pragma once

#include "app/utils/views/common/PopUpBase.h"

class TextField;

/// Asks how many gifts it shall be: a number of up to four digits. Looks as the game that runs wants it (GiftStyle).
class InputGiftNumsViewBase : public PopUpBaseMask {
public:
    /// Without a number it is `usual`. Closing the popup another way does not call back.
    explicit InputGiftNumsViewBase(std::function<void(int count)> callback, int usual = 1);

protected:
    void onEnter() override;

private:
    void onChanged();
    void onCancleClickHandle();

    std::function<void(int)> callback_;
    TextField* edit_ttf_ = nullptr;
    const int usual_;
    int nums_ = usual_;
};
