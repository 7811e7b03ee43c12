#pragma once

#include "app/utils/config/RowId.h"

// What players send in a match by number, as the running game has it.

/// The text of a quick phrase, "" where there is none.
const std::string& chatPhrase(const RowId& number);
/// The picture of a face that can be sent.
std::string chatFace(const std::string& number);
