#pragma once

#include "app/host/Host.h"

/// The desktop build runs without a host: calls are written to the log, and some are answered at once, so that
/// recording, chat, mail and gifts can be tried.
class DesktopHost : public Host {
public:
    std::string platform() const override { return "windows"; }
    bool call(const HostCall& call) override;
};
