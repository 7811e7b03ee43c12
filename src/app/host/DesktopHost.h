#pragma once

#include "app/host/Host.h"

/// Stands in for the host app on the desktop. Calls are written to the log, and some are answered at once, so that
/// recording, chat and gifts can be tried.
class DesktopHost : public Host {
public:
    /// Whether payment, mail, adverts, sharing and friend requests are answered, too, as if the player had agreed to
    /// all. The client switches this on, unless it was started with `--no-host`.
    static inline bool answersAll = false;

    std::string platform() const override { return "windows"; }
    bool call(const HostCall& call) override;
};
