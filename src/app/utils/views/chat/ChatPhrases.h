#pragma once

#include "app/utils/config/RowId.h"

/// A quick phrase of the game that runs, by the number that messages carry. "" where there is none.
const std::string& chatPhrase(const RowId& number);
