#pragma once

#include "app/utils/models/GameAccount.h"

namespace spy {

/// The player's account in the spy game: `app->userData->of<spy::Account>()`.
struct Account : GameAccountOf<Account> {
    static std::vector<Field> fields()
    {
        return {always("spy_win", &Account::wonAsSpy), always("civilian_win", &Account::wonAsCivilian),
                always("sum_count", &Account::played)};
    }

    int wonAsSpy = 0, wonAsCivilian = 0;
    int played = 0;
};

} // namespace spy
