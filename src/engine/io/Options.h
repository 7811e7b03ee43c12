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
    /// What follows the name, such as "NUMBER" in the help. Empty for a switch.
    std::string value;
    std::string help;
    /// Gets the value. Throws a std::logic_error when it makes no sense.
    std::function<void(const std::string& value)> take;
};

/// Reads the command line of a program. Nothing when the program may go on. Otherwise the exit code: the help has been
/// printed, since somebody has asked for it or made a mistake. `about` is what the help begins with.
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

/// Makes an option's `take` that writes to `target`: a number, or a switch.
template <class Number> auto into(Number& target)
{
    return [&target](const std::string& text) { target = numberOf<Number>(text); };
}
inline auto into(bool& target)
{
    return [&target](const std::string& text) { target = text != "0"; };
}
