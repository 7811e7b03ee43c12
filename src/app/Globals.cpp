#include "app/Globals.h"

#include "engine/io/Json.h"
#include "engine/text/Fonts.h"

std::string LANGUAGE;
long long SERVERTIME;
int NOT_ALERT_EXIT;
bool ISDISCOUNT;
std::set<long long> PLAYER_ICON_UPDATE_LIST;
int cur_gameId;
std::string PLATFORM_LANGUAGE;
nlohmann::json platform_activity;

void resetGlobals()
{
    LANGUAGE = "en";
    SERVERTIME = 0;
    NOT_ALERT_EXIT = 0;
    ISDISCOUNT = true;
    PLAYER_ICON_UPDATE_LIST.clear();
    cur_gameId = 0;
    PLATFORM_LANGUAGE = "en";
    platform_activity = "";
}

namespace {

const char* writtenLanguage()
{
    return LANGUAGE == "tw" ? "zh-tw" : "en"; // without "zh-tw", the fonts write Chinese as in China
}

[[maybe_unused]] const bool ready = [] {
    resetGlobals();
    Fonts::language = writtenLanguage;
    return true;
}();

} // namespace
