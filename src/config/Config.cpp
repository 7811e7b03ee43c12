#include "config/Config.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

Config config;

namespace {

using nlohmann::json;

constexpr const char* kFile = "config/client.json";

json readSettings()
{
    auto shipped = Files::read(kFile);
    if (!shipped)
        throw std::runtime_error(std::string("missing settings: ") + kFile);
    json settings = json::parse(*shipped);
    const std::string own = Files::writableFolder() + "client.json";
    if (auto changed = Files::read(own)) {
        json patch = json::parse(*changed, nullptr, false);
        if (patch.is_object())
            settings.merge_patch(patch);
        else
            logLine("not used, since it is damaged: %s", own.c_str());
    }
    return settings;
}

} // namespace

Config Config::load(int serverId)
{
    const json settings = readSettings();
    Config loaded;
    loaded.SERVER_ID = serverId ? serverId : settings.value("SERVER_ID", loaded.SERVER_ID);
    loaded.DEBUG = settings.value("DEBUG", loaded.DEBUG);
    loaded.isCorban = settings.value("isCorban", loaded.isCorban);
    loaded.GAME_VERSION = settings.value("GAME_VERSION", loaded.GAME_VERSION);
    loaded.HELP_URL = settings.value("HELP_URL", "");
    loaded.ADVERTISEMENT_URL = settings.value("ADVERTISEMENT_URL", "");

    const json& servers = settings.at("servers");
    const std::string id = std::to_string(loaded.SERVER_ID);
    if (!servers.contains(id))
        throw std::runtime_error("there is no server " + id + " in " + kFile);
    const json& server = servers.at(id);
    loaded.SERVER_URL = server.at("SERVER_URL");
    loaded.URL_HEAD_ICON_FILE = server.at("URL_HEAD_ICON_FILE");
    loaded.LOGIN_PLATFORM = server.value("LOGIN_PLATFORM", loaded.LOGIN_PLATFORM);
    loaded.SHOW_FPS = server.value("SHOW_FPS", loaded.SHOW_FPS);
    loaded.PRODUCT_MODE = server.value("PRODUCT_MODE", loaded.PRODUCT_MODE);
    if (loaded.DEBUG > 1)
        logLine("settings: %s", settings.dump().c_str());
    return loaded;
}
