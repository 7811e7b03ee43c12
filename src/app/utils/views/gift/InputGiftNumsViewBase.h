#pragma once

#include "app/utils/views/common/PopUpBase.h"

class TextField;

/// Asks how many gifts the player wants to give: a number of up to four digits.
class InputGiftNumsViewBase : public PopUpBaseMask {
public:
    /// Calls back when the player confirms: with the number, or with `usual` if none was typed.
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
