#pragma once

#include <nlohmann/json.hpp>

/// A value from a server, a table or the device as a whole number: numbers and numeric texts are rounded, halves up,
/// and anything else counts as 0.
long long toInteger(const nlohmann::json& value);
/// The field of a record read the same way; 0 when there is no such record or field.
long long toInteger(const nlohmann::json& record, const char* field);
