#pragma once

#include "app/host/Host.h"

#include <map>

/// Calls class methods of the host app, with all arguments in one record. Callbacks go along under their keys, and are
/// called with a record.
class IosHost : public Host {
public:
    /// (class, method, values, callbacks) -> whether the method could be called.
    using StaticCall = std::function<bool(const std::string&, const std::string&, const nlohmann::json&,
                                          const std::map<std::string, HostReply>&)>;

    explicit IosHost(StaticCall callStatic) : callStatic_(std::move(callStatic)) {}

    std::string platform() const override { return "ios"; }
    bool call(const HostCall& call) override;

private:
    StaticCall callStatic_;
};
