#pragma once

#include <functional>
#include <string>

/// What a game says to who cannot afford something.
struct ShortageStyle {
    struct Words {
        std::string title, text;
    };
    Words gold{"JB_BUZU", "JB_BUZU_QIANWANG"};
    Words diamonds{"ZS_BUZU", "ZS_BUZU_QIANWANG"};
    /// For who has other ways to gold in this game: what he reads instead, or "".
    std::function<std::string()> otherGold;
    std::string watch = "WATCH", store = "SHOUCHONG_CHONGZHI";
    /// What the player gets for a video.
    std::string reward;

    /// Videos bring gold, and only where nobody waits for the player. Some games offer none.
    bool hasVideos = true;
    /// Otherwise it lies below the store, and comes up again.
    bool goesWhenAnswered = false;
};
