#include "engine/layout/Values.h"

#include <charconv>
#include <cmath>
#include <cstdlib>
#include <cstring>

namespace {

[[noreturn]] void refuse(const std::string& text, const char* expected)
{
    throw std::invalid_argument("\"" + text + "\" is not " + expected);
}

/// Reads a fraction as std::from_chars does, which on phones reads whole numbers only.
std::from_chars_result readFraction(const char* from, const char* end, float& number)
{
    const char* first = from != end && *from == '-' ? from + 1 : from;
    if (first == end || !std::strchr("0123456789.", *first))
        return {from, std::errc::invalid_argument};
    char* stop = nullptr;
    number = std::strtof(from, &stop);
    return {stop, std::errc()};
}

template <class T> bool takeNumber(const char*& from, const char* end, T& number, int base = 10)
{
    if (from != end && *from == '+')
        ++from;
    std::from_chars_result result{};
    if constexpr (std::is_integral_v<T>)
        result = std::from_chars(from, end, number, base);
    else
        result = readFraction(from, end, number);
    from = result.ptr;
    return result.ec == std::errc() && std::isfinite(double(number));
}

template <class T> T wholeNumber(const std::string& text, const char* expected)
{
    T number{};
    const char *from = text.data(), *end = from + text.size();
    if (!takeNumber(from, end, number) || from != end)
        refuse(text, expected);
    return number;
}

} // namespace

std::vector<std::string> splitWords(const std::string& text)
{
    std::vector<std::string> words;
    constexpr const char* kSpace = " \t\r\n";
    for (size_t from = text.find_first_not_of(kSpace); from != std::string::npos;) {
        size_t to = text.find_first_of(kSpace, from);
        words.push_back(text.substr(from, to - from));
        from = text.find_first_not_of(kSpace, to);
    }
    return words;
}

std::vector<float> readNumbers(const std::string& text, size_t least, size_t most)
{
    std::vector<float> numbers;
    for (const std::string& word : splitWords(text))
        numbers.push_back(valueOf<float>(word));
    if (numbers.size() < least || numbers.size() > most)
        throw std::invalid_argument("\"" + text + "\" has " + std::to_string(numbers.size()) + " numbers, not " +
                                    std::to_string(numbers.size() < least ? least : most));
    return numbers;
}

void readValue(const std::string& text, std::string& value)
{
    value = text;
}

void readValue(const std::string& text, PictureName& value)
{
    value.name = text;
}

void readValue(const std::string& text, float& value)
{
    value = wholeNumber<float>(text, "a number");
}

void readValue(const std::string& text, int& value)
{
    value = wholeNumber<int>(text, "a whole number");
}

void readValue(const std::string& text, bool& value)
{
    value = choose<bool>(text, {{"true", true}, {"false", false}});
}

void readValue(const std::string& text, Color& value)
{
    const char *from = text.data() + 1, *end = text.data() + text.size();
    unsigned bits = 0;
    bool opaque = text.size() == 7;
    if ((!opaque && text.size() != 9) || text[0] != '#' || !takeNumber(from, end, bits, 16) || from != end)
        refuse(text, "a colour like #ff8800");
    if (opaque)
        bits = bits << 8 | 0xff;
    value = Color(bits >> 24, bits >> 16 & 0xff, bits >> 8 & 0xff, bits & 0xff);
}

void readValue(const std::string& text, Vec2& value)
{
    auto numbers = readNumbers(text, 2, 2);
    value = {numbers[0], numbers[1]};
}

void readValue(const std::string& text, Size& value)
{
    auto numbers = readNumbers(text, 2, 2);
    value = {numbers[0], numbers[1]};
}

void readValue(const std::string& text, Rect& value)
{
    auto numbers = readNumbers(text, 4, 4);
    value = {numbers[0], numbers[1], numbers[2], numbers[3]};
}

void readValue(const std::string& text, Length& value)
{
    constexpr const char* kExpected = "a length like 40, 50% or 100%-40";
    const char *from = text.data(), *end = from + text.size();
    value = {};
    do {
        float number = 0;
        if (!takeNumber(from, end, number))
            refuse(text, kExpected);
        bool percent = from != end && *from == '%';
        from += percent;
        (percent ? value.share : value.points) += percent ? number / 100 : number;
    } while (from != end && (*from == '+' || *from == '-'));
    if (from != end)
        refuse(text, kExpected);
}

void readValue(const std::string& text, Ease& value)
{
    value = choose<Ease>(text, {{"Linear", Ease::Linear},
                                {"SineIn", Ease::SineIn},
                                {"SineOut", Ease::SineOut},
                                {"SineInOut", Ease::SineInOut},
                                {"QuadIn", Ease::QuadIn},
                                {"QuadOut", Ease::QuadOut},
                                {"BackIn", Ease::BackIn},
                                {"BackOut", Ease::BackOut},
                                {"ElasticIn", Ease::ElasticIn},
                                {"ElasticOut", Ease::ElasticOut},
                                {"BounceIn", Ease::BounceIn},
                                {"BounceOut", Ease::BounceOut},
                                {"BounceInOut", Ease::BounceInOut}});
}
