#include "server/net/HttpRequest.h"

#include <algorithm>
#include <cctype>
#include <optional>

namespace server {

namespace {

constexpr size_t kLongestHead = 16 << 10;

/// The value of "Content-Length": 0 when the field is missing, nothing when it holds no sensible number.
std::optional<size_t> lengthOfBody(std::string head)
{
    std::transform(head.begin(), head.end(), head.begin(), [](unsigned char c) { return char(std::tolower(c)); });
    const std::string name = "\r\ncontent-length:";
    const size_t found = head.find(name);
    if (found == std::string::npos)
        return 0;
    const size_t digits = head.find_first_not_of(" \t", found + name.size());
    const size_t end = head.find_first_not_of("0123456789", digits);
    if (end == digits || end - digits > 9 || head[end] != '\r')
        return std::nullopt;
    return std::stoul(head.substr(digits, end - digits));
}

} // namespace

HttpRequest::State HttpRequest::read(std::string_view received)
{
    const size_t end = received.find("\r\n\r\n");
    if (end == std::string_view::npos)
        return received.size() > kLongestHead ? State::Damaged : State::Incomplete;
    const std::string head(received.substr(0, end + 2));
    const std::optional<size_t> length = lengthOfBody(head);
    const size_t afterMethod = head.find(' ');
    const size_t afterPath = head.find(" HTTP/1.", std::min(afterMethod, head.size() - 1) + 1);
    if (!length || *length > kLongestBody || afterPath == std::string::npos || afterPath > head.find('\r'))
        return State::Damaged;
    if (received.size() < end + 4 + *length)
        return State::Incomplete;
    method = head.substr(0, afterMethod);
    path = head.substr(afterMethod + 1, afterPath - afterMethod - 1);
    body = received.substr(end + 4, *length);
    return State::Complete;
}

std::string httpAnswer(int status, std::string_view body)
{
    std::string answer = "HTTP/1.1 " + std::to_string(status) + (status == 200 ? " OK" : " Failed") +
                         "\r\nContent-Length: " + std::to_string(body.size()) + "\r\nConnection: close\r\n\r\n";
    answer += body;
    return answer;
}

} // namespace server
