#pragma once

#include <string>
#include <vector>

/// The key of a table's row, from a number or a text.
class RowId {
public:
    RowId(int number) : text_(std::to_string(number)) {}
    RowId(std::string text) : text_(std::move(text)) {}
    RowId(const char* text) : text_(text) {}

    const std::string& text() const { return text_; }
    /// The key as a number; 0 when it is no whole number.
    int number() const;
    /// The list's entry at number(), counted from 1; "" when there is none.
    const std::string& in(const std::vector<std::string>& list) const;

private:
    std::string text_;
};
