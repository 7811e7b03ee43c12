#pragma once

#include <functional>
#include <string>

/// What a game tells players who cannot afford something.
struct ShortageStyle {
    struct Words {
        std::string title, text;
    };
    Words gold{"JB_BUZU", "JB_BUZU_QIANWANG"};
    Words diamonds{"ZS_BUZU", "ZS_BUZU_QIANWANG"};
    /// Returns the key of a text that fits the player better than the one in `gold`; "" if there is none.
    std::function<std::string()> otherGold;
    std::string watch = "WATCH";
    /// The text that says what the player gets for a video.
    std::string reward;

    /// Whether the game offers videos, which bring the player gold. It never does so in a match, where others wait for
    /// the player.
    bool hasVideos = true;
    /// Whether the popup closes once a button is pressed.
    bool goesWhenAnswered = false;
};
