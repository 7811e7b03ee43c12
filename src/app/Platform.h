#pragma once

#include <functional>
#include <nlohmann/json.hpp>
#include <string>

/// The host app as the client sees it: what it handed over at the start, and its services.
class Platform {
public:
    // ---- The launch record. Halls and matches set the one-shot values back once they have used them.

    static inline int gameId = 0;
    static inline std::string uid;
    static inline std::string sessionId;
    static inline std::string language = "en";
    /// A record with `gameLink`, `teamId` and `roomId`, each optional; "" when the host gave none.
    static inline nlohmann::json extra = "";
    /// The feature that a hall opens by itself.
    static inline int gameLinkId = 0;
    /// 1 when the client was opened for a challenge between friends.
    static inline int isWarWithFriends = 0;
    static inline int newMailNum = 0;
    static inline double latitude = 0;
    static inline double longitude = 0;

    /// "android", "ios" or "windows".
    static std::string name();
    /// Asks the host for the launch record, then calls back. The desktop has no host and goes on at once.
    static void init(std::function<void()> onReady);
    /// The values that a run begins with.
    static void reset();
};
