#pragma once

#include <string>

// The numbers of the sounds that views play, named after their files.
namespace LudoSound {
enum { Checkbox = 1, Cheer, Click, Mystery = 13, OpenBox = 15 };
}
namespace BalootSound {
enum { Click = 1, MsgReceive = 3, ChargeCard = 5, SendCard, GameLoss, GameWin, ModelSelect, PushCard };
enum { CreateSuccess = 12, Offline, WillTimeout, Timeout };
} // namespace BalootSound
namespace SpySound {
enum { Click = 1, Fail, RappingHammer, Win, WillTimeout };
}

/// Plays the short sounds of Ludo, Baloot and the spy game by their numbers, from 1. A sound plays only while the
/// switch of its game is on, or with `force`.
class SoundType {
public:
    static void LUDO_EFFECT(int n);
    static void BALOOT_EFFECT(int n, bool force = false);
    static void SPY_EFFECT(int n, bool force = false);

    /// The file of a sound, for buttons, which take files. "" when no sound has this number.
    static std::string BALOOT_EFFECT_URL(int n);
    static std::string SPY_EFFECT_URL(int n);
};
