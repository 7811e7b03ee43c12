#include "Text.h"

#include <algorithm>
#include <sstream>

std::string trim(const std::string& text)
{
    const size_t start = text.find_first_not_of(" \t\r\n");
    return start == std::string::npos ? "" : text.substr(start, text.find_last_not_of(" \t\r\n") + 1 - start);
}

std::vector<std::string> split(const std::string& text, char separator)
{
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, separator);)
        parts.push_back(part);
    return parts;
}

int lineOf(const std::string& text, size_t place)
{
    return 1 + int(std::count(text.begin(), text.begin() + std::min(place, text.size()), '\n'));
}

std::string number(double value)
{
    std::ostringstream stream;
    stream << value;
    return stream.str();
}
