#pragma once

#include <string>

namespace baloot {

inline std::string animationFile(const std::string& name)
{
    return "baloot_sd/animate/" + name + "/" + name + ".ExportJson";
}

} // namespace baloot
