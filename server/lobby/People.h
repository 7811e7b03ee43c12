#pragma once

#include "server/lobby/Account.h"

#include <vector>

namespace server {

/// The made-up players: opponents at the tables, friends, and company in the rankings.
std::vector<Account> makePeople();

/// Chooses one of the pictures in art/icons, always the same one for a name.
std::string iconFor(const std::string& name);

} // namespace server
