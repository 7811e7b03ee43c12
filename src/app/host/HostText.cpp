#include "app/host/HostText.h"

#include "engine/io/Json.h"

HostText::HostText(const std::string& id)
{
    add("0", id);
}

HostText& HostText::insert(const std::string& id)
{
    return add("1", id);
}

HostText& HostText::value(long long value)
{
    return add("2", value);
}

HostText& HostText::add(const char* kind, const json& value)
{
    parts_ += (parts_.empty() ? "" : ",") + Json::encode({{kind, value}});
    return *this;
}
