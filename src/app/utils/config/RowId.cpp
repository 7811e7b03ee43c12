#include "app/utils/config/RowId.h"

#include <charconv>

int RowId::number() const
{
    int number = 0;
    const char* end = text_.data() + text_.size();
    auto [stop, error] = std::from_chars(text_.data(), end, number);
    return error == std::errc() && stop == end ? number : 0;
}

const std::string& RowId::in(const std::vector<std::string>& list) const
{
    static const std::string none;
    const int place = number();
    return place >= 1 && place <= int(list.size()) ? list[place - 1] : none;
}
