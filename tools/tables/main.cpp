#include "TableCheck.h"

#include <cstdio>
#include <cstring>
#include <tuple>

namespace {

void printArt(const std::vector<ContentReport::Name>& names)
{
    using Kind = ContentReport::Kind;
    static const std::map<Kind, const char*> kinds{{Kind::Picture, "picture"},
                                                   {Kind::Sound, "sound"},
                                                   {Kind::Animation, "animation"},
                                                   {Kind::Movement, "movement"}};
    std::set<std::tuple<Kind, std::string, std::string>> lines;
    for (const auto& [kind, name, place] : names)
        if (kinds.count(kind))
            lines.emplace(kind, name, place);
    for (const auto& [kind, name, place] : lines)
        printf("%-10s%-60s%s\n", kinds.at(kind), name.c_str(), place.c_str());
}

} // namespace

int main(int count, char** arguments)
{
    const TableCheck check("res", "src");
    if (count > 1 && strcmp(arguments[1], "--art") == 0) {
        printArt(check.names());
        return 0;
    }
    for (const std::string& problem : check.problems())
        puts(problem.c_str());
    return check.problems().empty() ? 0 : 1;
}
