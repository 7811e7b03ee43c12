#pragma once

#include <functional>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

/// Called with the host app's answer: a text on Android (JSON, as a rule), a record on iOS, or null when it has no
/// answer.
using HostReply = std::function<void(const nlohmann::json&)>;

/// A call of one of the host app's methods. Arguments are added in the order of the Android positions; on iOS each goes
/// under its key. `onAndroid()`, `onIos()` or `onDesktop()` before an argument sends it to that platform alone; the
/// desktop also gets those for iOS.
class HostCall {
public:
    enum class Target { Both, Android, Ios, Desktop };

    struct Argument {
        std::string key;
        nlohmann::json value;
        HostReply callback; // an argument is either a value or a callback
        bool isText = false;
        Target target = Target::Both;

        bool isFor(Target host) const { return target == Target::Both || target == host; }
    };

    explicit HostCall(std::string method) : method_(std::move(method)) {}

    HostCall& number(const std::string& key, long long value) { return add({key, value, nullptr, false, next_}); }
    HostCall& text(const std::string& key, const std::string& value) { return add({key, value, nullptr, true, next_}); }
    /// Adds a value of any type, which goes to Android as text, and to iOS as it is.
    HostCall& record(const std::string& key, nlohmann::json value)
    {
        return add({key, std::move(value), nullptr, true, next_});
    }
    HostCall& callback(HostReply reply, const std::string& key = "scriptHandler")
    {
        return add({key, nullptr, std::move(reply), false, next_});
    }
    HostCall& onAndroid() { return only(Target::Android); }
    HostCall& onIos() { return only(Target::Ios); }
    HostCall& onDesktop() { return only(Target::Desktop); }

    const std::string& method() const { return method_; }
    const std::vector<Argument>& arguments() const { return arguments_; }

private:
    HostCall& only(Target target)
    {
        next_ = target;
        return *this;
    }
    HostCall& add(Argument argument)
    {
        arguments_.push_back(std::move(argument));
        next_ = Target::Both;
        return *this;
    }

    std::string method_;
    std::vector<Argument> arguments_;
    Target next_ = Target::Both;
};
