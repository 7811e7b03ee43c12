#include "app/utils/common/SoundType.h"

#include "app/utils/common/Sounds.h"

#include <vector>

namespace {

using SoundNames = std::vector<const char*>;

const SoundNames LUDO_SOUND_CONFIG{
    "checkbox",   "cheer",    "click", "dice_roll",         "firework",   "goal",    "huythoat",
    "kill_alter", "last_sec", "match", "matching_loop",     "my_turn",    "mystery", "new_level",
    "open_box",   "opp_turn", "ping",  "second_box_reward", "token_move", "cancel",
};
const SoundNames BALOOT_SOUND_CONFIG{
    "baloot_click",     "baloot_alert_popup",    "baloot_msg_receive", "baloot_msg_send",     "baloot_charge_card",
    "baloot_send_card", "baloot_game_loss",      "baloot_game_win",    "baloot_model_select", "baloot_push_card",
    "baloot_upgrade",   "baloot_create_success", "baloot_offline",     "baloot_will_timeout", "baloot_timeout",
};
const SoundNames SPY_SOUND_CONFIG{"spy_click", "spy_fail", "spy_rapping_hammer", "spy_win", "spy_will_timeout"};

std::string fileOf(const SoundNames& names, const std::string& folder, int n)
{
    return n >= 1 && size_t(n) <= names.size() ? "sound/" + folder + names[size_t(n) - 1] + ".mp3" : "";
}

} // namespace

void SoundType::LUDO_EFFECT(int n)
{
    playLudoEffect(fileOf(LUDO_SOUND_CONFIG, "ludo/", n));
}

void SoundType::BALOOT_EFFECT(int n, bool force)
{
    if (force)
        playSound(BALOOT_EFFECT_URL(n));
    else
        playBalootEffect(BALOOT_EFFECT_URL(n));
}

void SoundType::SPY_EFFECT(int n, bool force)
{
    if (force)
        playSound(SPY_EFFECT_URL(n));
    else
        playSpyEffect(SPY_EFFECT_URL(n));
}

std::string SoundType::BALOOT_EFFECT_URL(int n)
{
    return fileOf(BALOOT_SOUND_CONFIG, "baloot/", n);
}

std::string SoundType::SPY_EFFECT_URL(int n)
{
    return fileOf(SPY_SOUND_CONFIG, "spy/", n);
}
