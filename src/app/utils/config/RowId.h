#pragma once

#include <string>
#include <vector>

/// What a row of a table goes by. Messages and award lists write numbers as texts, tables do so too, other code counts:
/// a RowId takes either, and 5001 and "5001" are the same row.
class RowId {
public:
    RowId(int number) : text_(std::to_string(number)) {}
    RowId(std::string text) : text_(std::move(text)) {}
    RowId(const char* text) : text_(text) {}

    const std::string& text() const { return text_; }
    /// 0 for what is no whole number.
    int number() const;
    /// The entry of a list that counts from 1; "" when it has none.
    const std::string& in(const std::vector<std::string>& list) const;

private:
    std::string text_;
};
