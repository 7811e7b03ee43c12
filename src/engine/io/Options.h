#pragma once

#include <charconv>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

/// Something that a program can be called with.
struct Option {
    std::string name;
    /// What follows it, as "NUMBER". Nothing follows a switch.
    std::string value;
    std::string help;
    /// Gets the value. Throws a std::logic_error when it makes no sense.
    std::function<void(const std::string& value)> take;
};

/// Takes the words that a program has been called with. When they ask for help or cannot be understood it answers, and
/// gives the exit code. Nothing when the program may go on. `about` is what the help begins with.
std::optional<int> takeOptions(const std::string& about, const std::vector<Option>& options, int count, char** words);

/// The whole text as a number that is not negative. Throws when it is none.
template <class Number = int> Number numberOf(const std::string& text)
{
    Number number{};
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    if (read.ec != std::errc() || read.ptr != end || number < 0)
        throw std::invalid_argument(text + " is no number");
    return number;
}

/// For an option that is a number, and for a switch.
template <class Number> auto into(Number& target)
{
    return [&target](const std::string& text) { target = numberOf<Number>(text); };
}
inline auto into(bool& target)
{
    return [&target](const std::string& text) { target = text != "0"; };
}
