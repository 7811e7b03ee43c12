#pragma once

#include "app/host/Host.h"

/// The desktop build runs without a host: calls are written to the log, and some are answered at once, so that
/// recording, chat and gifts can be tried. What the host would show is named on the screen.
class DesktopHost : public Host {
public:
    /// Payment, mail, adverts, sharing and friend requests are answered, too, as if the player had agreed to all. The
    /// client does so unless it is told otherwise.
    static inline bool answersAll = false;

    std::string platform() const override { return "windows"; }
    bool call(const HostCall& call) override;
};
