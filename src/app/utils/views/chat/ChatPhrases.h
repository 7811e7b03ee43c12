#pragma once

#include "app/utils/config/RowId.h"

// The phrases and faces that players send in a match by their numbers. Games without phrases of their own use Ludo's.

/// The text of a quick phrase, "" where there is none.
const std::string& chatPhrase(const RowId& number);
/// The name of a face's picture.
std::string chatFace(const std::string& number);
