#pragma once

#include "app/utils/config/TextTables.h"

/// The texts of the client itself: logins, alerts, the session. The texts of Ludo are in the same tables.
inline TextTables clientTexts("ludo");
