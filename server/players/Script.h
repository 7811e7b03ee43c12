#pragma once

#include "engine/io/Json.h"

#include <string>

namespace server {

/// What made-up players draw or say: a file of this folder. An empty record when it is missing.
const json& readScript(const std::string& name);

} // namespace server
