#pragma once

#include <functional>
#include <memory>
#include <string>

class Keyring;

/// Passwords and the like, by key. They never reach a file of ours: the system's keyring keeps them or, where there is
/// none, they are forgotten when the client ends.
class Secrets {
public:
    /// Calls back with the value, or with "" for an unknown key. This happens later, since the player may first have to
    /// open the keyring.
    static void get(const std::string& key, std::function<void(const std::string&)> callback);
    static void set(const std::string& key, const std::string& value);

    /// Uses another keyring from now on, or none when it is null. Forgets the secrets that this run has set.
    static void setKeyring(std::shared_ptr<Keyring> keyring);
};
