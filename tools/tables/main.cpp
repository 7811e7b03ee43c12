#include "TableCheck.h"

#include "engine/io/Options.h"

#include <cstdio>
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

int main(int count, char** words)
{
    bool listsArt = false;
    const std::vector<Option> options{
        {"--art", "", "lists the pictures, sounds and animations that the tables name", into(listsArt)}};
    if (const std::optional<int> answered =
            takeOptions("Checks all texts and content tables: tools/check-tables [OPTION]", options, count, words))
        return *answered;
    const TableCheck check("res", "src");
    if (listsArt) {
        printArt(check.names());
        return 0;
    }
    for (const std::string& problem : check.problems())
        puts(problem.c_str());
    if (!check.problems().empty())
        return 1;
    puts("All texts and tables are in order.");
    return 0;
}
