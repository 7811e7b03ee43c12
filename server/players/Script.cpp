#include "server/players/Script.h"

#include "engine/io/Files.h"

#include <filesystem>
#include <map>

namespace server {

const json& readScript(const std::string& name)
{
    static std::map<std::string, json> scripts;
    const auto [script, isNew] = scripts.emplace(name, json::object());
    if (isNew)
        if (const auto text = Files::read(std::filesystem::absolute("server/players/" + name + ".json").string()))
            script->second = Json::decode(*text).value_or(json::object());
    return script->second;
}

} // namespace server
