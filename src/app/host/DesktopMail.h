#pragma once

#include <nlohmann/json.hpp>

/// The mail boxes that DesktopHost keeps in the place of the host app, one for each account, until the program ends.
/// list(), update() and clear() change that of the present player, and return the answer for the client.
class DesktopMail {
public:
    static nlohmann::json list();
    /// How many mails of the player with this `aid` are unread.
    static int countUnread(long long aid);
    /// Changes a mail as the client asks: deletes it, or notes that it has been read or its reward taken.
    static nlohmann::json update(const nlohmann::json& values);
    static nlohmann::json clear();
    /// Notes that the web server has given the player the mail's reward.
    static void takeOut(long long mailId);
};
