#include "engine/io/Options.h"

#include <algorithm>
#include <cstdio>

namespace {

const std::string kAskForHelp = "--help";

void printLine(FILE* to, const std::string& name, std::string help)
{
    const std::string below = "\n" + std::string(27, ' ');
    for (size_t line = 0; (line = help.find('\n', line)) != std::string::npos; line += below.size())
        help.replace(line, 1, below);
    fprintf(to, "  %-24s %s\n", name.c_str(), help.c_str());
}

void printHelp(FILE* to, const std::string& about, const std::vector<Option>& options)
{
    fprintf(to, "%s\n", about.c_str());
    for (const Option& option : options)
        printLine(to, option.name + " " + option.value, option.help);
    printLine(to, kAskForHelp, "says this");
}

std::string take(const Option& option, const char* value)
{
    if (!value)
        return option.name + " needs a " + option.value + ".";
    try {
        option.take(value);
        return "";
    } catch (const std::logic_error&) {
        return option.name + " needs a " + option.value + ", which " + value + " is not.";
    }
}

} // namespace

std::optional<int> takeOptions(const std::string& about, const std::vector<Option>& options, int count, char** words)
{
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == kAskForHelp) {
            printHelp(stdout, about, options);
            return 0;
        }
        const auto option =
            std::find_if(options.begin(), options.end(), [&](const Option& each) { return each.name == word; });
        std::string fault = "There is no option " + word + ".";
        if (option != options.end()) {
            const bool isSwitch = option->value.empty();
            fault = take(*option, isSwitch ? "" : ++i < count ? words[i] : nullptr);
        }
        if (fault.empty())
            continue;
        fprintf(stderr, "%s\n\n", fault.c_str());
        printHelp(stderr, about, options);
        return 2;
    }
    return std::nullopt;
}
