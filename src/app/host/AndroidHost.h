#pragma once

#include "app/host/Host.h"

#include <map>

/// Calls static methods of a Java class with a list of arguments. A callback travels as a number, which the host app
/// hands back together with one text.
class AndroidHost : public Host {
public:
    /// (class, method, arguments, signature) -> whether the method could be called.
    using StaticCall = std::function<bool(const std::string&, const std::string&, const std::vector<nlohmann::json>&,
                                          const std::string&)>;

    explicit AndroidHost(StaticCall callStatic) : callStatic_(std::move(callStatic)) {}

    std::string platform() const override { return "android"; }
    bool call(const HostCall& call) override;

    void answer(int callback, const std::string& text);

private:
    StaticCall callStatic_;
    std::map<int, HostReply> callbacks_;
    int lastCallback_ = 0;
};
