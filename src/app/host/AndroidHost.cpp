#include "app/host/AndroidHost.h"

#include "engine/base/Errors.h"

bool AndroidHost::call(const HostCall& call)
{
    std::vector<nlohmann::json> positions;
    std::string signature = "(";
    for (const HostCall::Argument& argument : call.arguments()) {
        if (!argument.isFor(HostCall::Target::Android))
            continue;
        if (argument.isText) {
            bool already = argument.value.is_string();
            positions.push_back(already ? argument.value : nlohmann::json(argument.value.dump()));
            signature += "Ljava/lang/String;";
            continue;
        }
        if (argument.callback)
            callbacks_[++lastCallback_] = argument.callback;
        positions.push_back(argument.callback          ? nlohmann::json(lastCallback_)
                            : argument.value.is_null() ? nlohmann::json(0)
                                                       : argument.value);
        signature += "I";
    }
    return callStatic_("com/dorvask/vexo/game/GameActivity", call.method(), positions, signature + ")V");
}

void AndroidHost::answer(int callback, const std::string& text)
{
    auto found = callbacks_.find(callback);
    if (found != callbacks_.end())
        notify(found->second, text); // keeps the callback, since the host app may answer again
}
