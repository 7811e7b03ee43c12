#include "app/GlobalFun.h"

#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/Platform.h"
#include "engine/render/Pictures.h"
#include "engine/render/SheetLoader.h"

#include <algorithm>

namespace {

std::string sheetPath(const std::string& key, const std::string& folder)
{
    const auto& known = GlobalFun::keys();
    if (std::find(known.begin(), known.end(), key) == known.end())
        return {};
    const std::string file = key == "yahtzee_game" ? "game" : key;
    return (folder.empty() ? GlobalFun::screenType() : folder + "/") + file + ".plist";
}

std::string loadSheet(const std::string& path)
{
    if (!path.empty())
        Pictures::loadSheet(path);
    return path;
}

} // namespace

std::string GlobalFun::screenType()
{
    switch (Platform::gameId) {
    case GAME_YAHTZEE_ID: return "yahtzee_sd/";
    case GAME_BALOOT_ID: return "baloot_sd/";
    case GAME_GUESS_ID: return "guess_sd/";
    case GAME_SPY_ID: return "spy/";
    case GAME_WEREWOLF_ID: return "werewolf/";
    default: return "resources_sd/";
    }
}

std::string GlobalFun::gameName()
{
    switch (Platform::gameId) {
    case GAME_YAHTZEE_ID: return "yahtzee";
    case GAME_BALOOT_ID: return "baloot";
    case GAME_SPY_ID: return "spy";
    case GAME_WEREWOLF_ID: return "werewolf";
    default: return "ludo";
    }
}

void GlobalFun::loadAhead(const std::string& key, const std::string& folder)
{
    const std::string path = sheetPath(key, folder);
    SheetLoader::load(path.substr(0, path.rfind('.')));
}

std::string GlobalFun::load(const std::string& key, const std::string& folder)
{
    return loadSheet(sheetPath(key, folder));
}

std::string GlobalFun::language_load(const std::string& key, const std::string& folder, const std::string& subfolder)
{
    std::string place = folder;
    if (place.empty())
        place = screenType() + gameName() + "_language/" + LANGUAGE + (subfolder.empty() ? "" : "/" + subfolder);
    return loadSheet(sheetPath(key, place));
}

std::string GlobalFun::release(const std::string& key, const std::string& folder)
{
    std::string path = sheetPath(key, folder);
    if (!path.empty())
        Pictures::releaseSheet(path);
    return path;
}

void GlobalFun::releaseImage(const std::vector<std::string>& paths)
{
    for (const std::string& path : paths)
        Pictures::releaseFile(path);
}

bool GlobalFun::isIOS()
{
    return Platform::name() == "ios";
}

const std::vector<std::string>& GlobalFun::keys()
{
    static const std::vector<std::string> all{
        // clang-format off
        "com_chat", "gift",

        "ludo_base_item", "ludo_btn_common", "ludo_chat", "ludo_circle_common", "ludo_common", "ludo_contry", "ludo_create",
        "ludo_create_sign", "ludo_create_title", "ludo_first_recharge", "ludo_first_title", "ludo_game", "ludo_game_head",
        "ludo_guide", "ludo_hall", "ludo_hall_item", "ludo_hall_title", "ludo_help", "ludo_levelup", "ludo_login", "ludo_myinfo",
        "ludo_pop_up", "ludo_promode", "ludo_ranking", "ludo_ranking_grad", "ludo_recharge", "ludo_result", "ludo_reward",
        "ludo_settings", "ludo_watch", "ludo_zsj",

        "yahtzee_achievement", "yahtzee_award", "yahtzee_bg_new", "yahtzee_chat", "yahtzee_first_charge", "yahtzee_friendsPlay",
        "yahtzee_game", "yahtzee_ggk_play", "yahtzee_guaguaka_node", "yahtzee_guide", "yahtzee_gushipu", "yahtzee_hall",
        "yahtzee_hall_play", "yahtzee_help_game", "yahtzee_icon", "yahtzee_icon_side", "yahtzee_integralreward", "yahtzee_league",
        "yahtzee_level", "yahtzee_news", "yahtzee_node", "yahtzee_opening_animation", "yahtzee_packace", "yahtzee_packace_help",
        "yahtzee_pet_icon", "yahtzee_pve", "yahtzee_pve_copy", "yahtzee_pvp", "yahtzee_rank_help", "yahtzee_ranking",
        "yahtzee_setting", "yahtzee_shop", "yahtzee_shop_big", "yahtzee_ticke_guaguaka", "yahtzee_union_icon",

        "baloot_btn", "baloot_circle", "baloot_createtable", "baloot_face", "baloot_first_recharge", "baloot_game",
        "baloot_game_head", "baloot_gift", "baloot_gold_ranking", "baloot_guide", "baloot_hall", "baloot_hall_language",
        "baloot_hall_ranking", "baloot_league", "baloot_light", "baloot_lock_page", "baloot_myinfo", "baloot_poker_cards",
        "baloot_popup", "baloot_race", "baloot_result", "baloot_setting", "baloot_top", "baloot_zsj",

        "draw_hall", "draw_panel", "guess_info", "guess_rule", "guess_settlement", "guess_shop",

        "spy_btn", "spy_game_new", "spy_hall", "spy_hall_bg", "spy_playerinfo", "spy_popup", "spy_result", "spy_rule",
        "spy_setting", "spy_shop", "spy_title",
        // clang-format on
    };
    return all;
}
