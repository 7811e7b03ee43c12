#include "app/host/Host.h"

#include "app/host/DesktopHost.h"

namespace {

std::unique_ptr<Host> host_ = std::make_unique<DesktopHost>();

} // namespace

Host& Host::get()
{
    return *host_;
}

void Host::set(std::unique_ptr<Host> host)
{
    host_ = host ? std::move(host) : std::make_unique<DesktopHost>();
}
