#include "packages/mvc/Views.h"

#include <map>
#include <stdexcept>

namespace {

std::map<std::string, Views::Maker>& makers()
{
    static std::map<std::string, Views::Maker> all;
    return all;
}

} // namespace

bool Views::add(const std::string& path, Maker maker)
{
    if (!makers().emplace(path, std::move(maker)).second)
        throw std::logic_error("two views have the path " + path);
    return true;
}

void Views::replace(const std::string& path, Maker maker)
{
    makers()[path] = std::move(maker);
}

const Views::Maker* Views::find(const std::string& path)
{
    auto found = makers().find(path);
    return found == makers().end() ? nullptr : &found->second;
}

std::vector<std::string> Views::paths()
{
    std::vector<std::string> list;
    for (const auto& [path, maker] : makers())
        list.push_back(path);
    return list;
}
