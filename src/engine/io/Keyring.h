#pragma once

#include <memory>
#include <string>

/// The system's safe for passwords. Its functions may be called on any thread, and may wait until the player has opened
/// the safe.
class Keyring {
public:
    virtual ~Keyring() = default;

    virtual std::string find(const std::string& name) = 0;
    virtual void keep(const std::string& name, const std::string& secret) = 0;

    /// The keyring of this system, or null when it has none.
    static std::shared_ptr<Keyring> system();
};
