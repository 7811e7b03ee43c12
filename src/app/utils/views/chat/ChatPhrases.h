#pragma once

#include "app/utils/config/RowId.h"

// The phrases and faces that players send in a match by their numbers. Games without their own use those of Ludo.

/// The text of a quick phrase, "" where there is none.
const std::string& chatPhrase(const RowId& number);
/// The picture of a face that can be sent.
std::string chatFace(const std::string& number);
