#pragma once

#include <string>

namespace baloot {

/// The file of one of Baloot's animations.
inline std::string animationFile(const std::string& name)
{
    return "baloot_sd/animate/" + name + "/" + name + ".ExportJson";
}

} // namespace baloot
