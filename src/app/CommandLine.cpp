#include "app/CommandLine.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>

namespace {

struct Option {
    std::string name;
    const char* value; // what follows it, or ""
    const char* help;
    void (*take)(CommandLine& line, const std::string& value) = nullptr;
};

const Option kOptions[] = {
    {"--server", "NUMBER", "the server of res/config/client.json to log in to",
     [](CommandLine& line, const std::string& number) { line.server = std::atoi(number.c_str()); }},
    {"--host", "", "answers in the place of the host app, whatever the client asks",
     [](CommandLine& line, const std::string&) { line.answersAsHost = true; }},
    {"--log", "", "shows errors and messages over the scene",
     [](CommandLine& line, const std::string&) { line.showsLog = true; }},
    {"--report-first-picture", "", "logs when the first picture shows",
     [](CommandLine& line, const std::string&) { line.reportsFirstPicture = true; }},
    {"--help", "", "says this"},
};

void printHelp(FILE* to)
{
    fprintf(to, "Starts the client: client [OPTION]...\n");
    for (const Option& option : kOptions)
        fprintf(to, "  %-24s %s\n", (option.name + " " + option.value).c_str(), option.help);
}

bool isNumber(const std::string& text)
{
    return !text.empty() && std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; });
}

int refuse(const std::string& what)
{
    fprintf(stderr, "%s\n\n", what.c_str());
    printHelp(stderr);
    return 2;
}

} // namespace

std::optional<int> CommandLine::read(int count, char** words)
{
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        const auto option = std::find_if(std::begin(kOptions), std::end(kOptions),
                                         [&](const Option& each) { return each.name == word; });
        if (option == std::end(kOptions))
            return refuse("The client does not know " + word + ".");
        if (*option->value && ++i == count)
            return refuse(word + " needs a " + option->value + ".");
        if (*option->value && !isNumber(words[i]))
            return refuse(word + " needs a " + option->value + ", which " + words[i] + " is not.");
        if (!option->take) {
            printHelp(stdout);
            return 0;
        }
        option->take(*this, words[i]);
    }
    return std::nullopt;
}
