/*
 * Translates between text and its percent form, byte by byte, so a UTF-8 letter takes several
 * escapes: "é" becomes "%C3%A9".
 */
#include "engine/io/Url.h"

#include <charconv>
#include <cstring>

namespace {

bool isPlain(char c)
{
    // The check for zero is needed because strchr() also finds the zero that ends its string.
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c && strchr("-_.", c));
}

} // namespace

std::string Url::encode(std::string_view text)
{
    constexpr char kDigits[] = "0123456789ABCDEF";
    std::string encoded;
    for (char c : text) {
        if (isPlain(c))
            encoded += c;
        else if (c == ' ')
            encoded += '+';
        else
            encoded += {'%', kDigits[uint8_t(c) >> 4], kDigits[uint8_t(c) & 15]};
    }
    return encoded;
}

std::string Url::encodePath(std::string_view path)
{
    std::string encoded;
    for (char c : path)
        encoded += c == '/' ? "/" : c == ' ' ? "%20" : encode({&c, 1});
    return encoded;
}

std::string Url::decode(std::string_view text)
{
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t byte = 0;
        const char* digits = text.data() + i + 1;
        // Both hex digits must lie within the text. Otherwise the "%" is kept as it stands, as in
        // "100%" or "%zz".
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            decoded += char(byte);
            i += 2;
        } else {
            decoded += text[i] == '+' ? ' ' : text[i];
        }
    }
    return decoded;
}
