#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string>
#include <vector>

// Reading values from a server, a table or the device. They may be missing or of the wrong type: nothing here throws.

/// An entry of a record, or of a list by its position from 0. Null when there is none.
const nlohmann::json& fieldOf(const nlohmann::json& record, const char* field);
const nlohmann::json& fieldOf(const nlohmann::json& list, int index);
/// Whether the record has the field, and not as null.
bool hasField(const nlohmann::json& record, const char* field);
/// Whether the field is a record with something in it. Instead of leaving a record out, some servers write an empty
/// one, or a list.
bool hasRecord(const nlohmann::json& record, const char* field);

/// A whole number: numbers and numeric texts are rounded, halves up, and anything else counts as 0.
long long toInteger(const nlohmann::json& value);
long long toInteger(const std::string& text);
inline long long toInteger(const nlohmann::json& record, const char* field)
{
    return toInteger(fieldOf(record, field));
}
inline long long toInteger(const nlohmann::json& list, int index)
{
    return toInteger(fieldOf(list, index));
}

/// A text, or the digits of a number; "" for anything else.
std::string toText(const nlohmann::json& value);
inline std::string toText(const nlohmann::json& record, const char* field)
{
    return toText(fieldOf(record, field));
}
inline std::string toText(const nlohmann::json& list, int index)
{
    return toText(fieldOf(list, index));
}

/// Whether a value is true, or toInteger() finds a number other than 0 in it.
bool toFlag(const nlohmann::json& value);

/// The values of a list, or of a record whose keys are numbers, in the order of these numbers: some servers write a
/// list with gaps as such a record.
std::vector<nlohmann::json> toList(const nlohmann::json& value);
std::vector<int> toIntegers(const nlohmann::json& value);

/// Decodes a value that may arrive as a record or list, or as its JSON text. Null when the text is no JSON.
nlohmann::json decodedJson(const nlohmann::json& value);
