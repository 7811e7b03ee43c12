#pragma once

#include "app/utils/config/TextTables.h"

/// The words of the client itself: logins, alerts, the session. Ludo speaks with the same ones.
inline TextTables clientTexts("ludo");
