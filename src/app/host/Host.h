#pragma once

#include "app/host/HostCall.h"

#include <memory>
#include <string>

/// The app that started the client and lends it its services.
class Host {
public:
    virtual ~Host() = default;

    /// "android", "ios" or "windows", as requests to the web server name it.
    virtual std::string platform() const = 0;
    /// Calls a method of the host app. Returns false, and never calls back, when that is not possible.
    virtual bool call(const HostCall& call) = 0;

    /// The host app of this run. Before set() it is the desktop's stand-in.
    static Host& get();
    static void set(std::unique_ptr<Host> host);
};
