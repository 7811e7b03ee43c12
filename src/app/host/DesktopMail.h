#pragma once

#include <nlohmann/json.hpp>

/// The mail box that DesktopHost keeps in the place of the host app. list(), update() and clear() return the answer for
/// the client.
class DesktopMail {
public:
    static nlohmann::json list();
    static int countUnread();
    /// Changes a mail as the client asks: deletes it, or notes that it has been read or its reward taken.
    static nlohmann::json update(const nlohmann::json& values);
    static nlohmann::json clear();
    /// Notes that the web server has given the player the mail's reward.
    static void takeOut(long long mailId);
};
