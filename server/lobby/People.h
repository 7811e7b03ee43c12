#pragma once

#include "server/lobby/Account.h"

#include <vector>

namespace server {

/// The made-up players: opponents at the tables, friends, and company in the rankings.
std::vector<Account> makePeople();

/// Chooses one of the pictures in art/icons, the same for the same name.
std::string iconFor(const std::string& name);

} // namespace server
