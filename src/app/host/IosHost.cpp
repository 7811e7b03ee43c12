#include "app/host/IosHost.h"

#include "engine/base/Errors.h"

bool IosHost::call(const HostCall& call)
{
    nlohmann::json values = nlohmann::json::object();
    std::map<std::string, HostReply> callbacks;
    for (const HostCall::Argument& argument : call.arguments()) {
        if (!argument.isFor(HostCall::Target::Ios))
            continue;
        if (argument.callback)
            callbacks[argument.key] = [reply = argument.callback](const nlohmann::json& answer) {
                notify(reply, answer);
            };
        else if (!argument.value.is_null())
            values[argument.key] = argument.value;
    }
    return callStatic_("GameViewController", call.method(), values, callbacks);
}
