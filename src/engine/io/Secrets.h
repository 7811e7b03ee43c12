#pragma once

#include <functional>
#include <memory>
#include <string>

class Keyring;

/// Passwords and the like, by key. They never reach a file of ours: the system's keyring keeps them or, where there is
/// none, they are forgotten when the client ends.
class Secrets {
public:
    /// Answers in a later frame, since the user may have to open the keyring first; "" when there is no such secret.
    static void get(const std::string& key, std::function<void(const std::string&)> callback);
    static void set(const std::string& key, const std::string& value);

    /// Another keyring than the system's, or none. What this run has kept itself is forgotten.
    static void setKeyring(std::shared_ptr<Keyring> keyring);
};
