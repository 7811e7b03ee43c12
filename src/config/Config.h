#pragma once

#include "engine/base/Geometry.h"

#include <string>

/// The settings: how this build behaves, and which servers it uses. They come from `res/config/client.json`. A person
/// may change that file, or put single values into a `client.json` in the writable folder, which take precedence.
struct Config {
    /// Above 1, the client logs its settings, and shows traffic and errors over the scene.
    int DEBUG = 1;
    bool SHOW_FPS = true;
    /// Whether the asset update runs before the application.
    bool PRODUCT_MODE = false;
    bool ISIPV6 = false;
    /// Whether the web server takes the desktop client for a phone. If not, each request says that it comes from a
    /// desktop.
    bool LOGIN_PLATFORM = false;
    int SERVER_ID = 3;
    std::string GAME_VERSION = "1.0.0";
    /// Whether phones show the festival's decorations and its offer.
    bool isCorban = false;
    /// Addresses of the web server and of the players' pictures. Both end in a slash.
    std::string SERVER_URL;
    std::string URL_HEAD_ICON_FILE;
    /// Pages that the host app's browser opens.
    std::string HELP_URL;
    std::string ADVERTISEMENT_URL;

    std::string URL() const { return SERVER_URL + "public/index.php"; }

    /// Reads the settings. Throws when `res/config/client.json` cannot be used, or does not have the server. `serverId`
    /// is the server to use; 0 means the one that the settings name.
    static Config load(int serverId = 0);
};

extern Config config;
