#pragma once

#include <nlohmann/json.hpp>

/// The mail box that DesktopHost keeps in the place of the host app, with two mails at first. All give the answer for
/// the client.
class DesktopMail {
public:
    static nlohmann::json list();
    /// As the client's call says: deletes one, or notes that it has been read or its reward taken.
    static nlohmann::json update(const nlohmann::json& values);
    static nlohmann::json clear();
};
