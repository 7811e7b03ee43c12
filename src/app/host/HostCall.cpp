#include "app/host/HostCall.h"

#include "engine/io/Json.h"

nlohmann::json decodedReply(const nlohmann::json& reply)
{
    return reply.is_string() ? Json::decode(reply.get_ref<const std::string&>()).value_or(reply) : reply;
}
