#pragma once

#include "app/utils/config/TextTables.h"

/// The texts of the client itself: logins, alerts, the session. Ludo has its own among them.
inline TextTables clientTexts("ludo");
