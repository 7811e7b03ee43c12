#pragma once

#include <charconv>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

/// An option on a program's command line.
struct Option {
    std::string name;
    /// What the help shows for the option's value, such as "NUMBER". Empty for a switch, which has no value.
    std::string value;
    std::string help;
    /// Called with the value that was given, or with "" for a switch. Throws a std::logic_error when the value makes no
    /// sense.
    std::function<void(const std::string& value)> take;
};

/// Reads a program's command line. Returns nothing when the program may go on. After a mistake or a request for help,
/// it prints the help, which begins with `about`, and returns the exit code.
std::optional<int> takeOptions(const std::string& about, const std::vector<Option>& options, int count, char** words);

/// Reads a number that is not negative.
template <class Number = int> Number numberOf(const std::string& text)
{
    Number number{};
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    if (read.ec != std::errc() || read.ptr != end || number < 0)
        throw std::invalid_argument(text + " is no number");
    return number;
}

/// Returns a function for Option::take that writes the value to `target`.
template <class Number> auto into(Number& target)
{
    return [&target](const std::string& text) { target = numberOf<Number>(text); };
}
inline auto into(bool& target)
{
    return [&target](const std::string& text) { target = text != "0"; };
}
