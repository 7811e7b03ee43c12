#pragma once

#include "engine/base/Geometry.h"

#include <string>

/// How this build behaves and whom it talks to: `res/config/client.json`, which a person may edit, and a file of the
/// same name in the writable folder that is laid over it.
struct Config {
    /// Above 1, the settings are logged, and the log shows over the scene.
    int DEBUG = 1;
    bool SHOW_FPS = true;
    /// The asset update runs before the application.
    bool PRODUCT_MODE = false;
    bool ISIPV6 = false;
    /// Whether phones log in at this server, too. If not, the desktop client says in each request that it is one.
    bool LOGIN_PLATFORM = false;
    int SERVER_ID = 3;
    std::string GAME_VERSION = "1.0.0";
    /// Phones show the decorations of the festival, and its offer.
    bool isCorban = false;
    /// Both end in a slash.
    std::string SERVER_URL;
    std::string URL_HEAD_ICON_FILE;
    /// Pages that the host app's browser opens.
    std::string HELP_URL;
    std::string ADVERTISEMENT_URL;

    /// Where every request goes.
    std::string URL() const { return SERVER_URL + "public/index.php"; }

    /// `serverId` is used instead of the file's own choice unless it is 0. A file that cannot be read is an error.
    static Config load(int serverId = 0);
};

extern Config config;
