#include "SourceTexts.h"

#include <algorithm>
#include <cctype>
#include <regex>
#include <sstream>

namespace {

/// The arguments of a call whose opening bracket ends before `place`, without what stands in further brackets.
std::vector<std::string> argumentsAt(const std::string& code, size_t place)
{
    const std::string opening = "([{", closing = ")]}";
    std::string flat;
    for (int depth = 0; place < code.size(); ++place) {
        if (closing.find(code[place]) != std::string::npos && --depth < 0)
            break;
        if (depth == 0)
            flat += code[place];
        if (opening.find(code[place]) != std::string::npos)
            ++depth;
    }
    std::vector<std::string> arguments;
    std::stringstream stream(flat);
    for (std::string argument; std::getline(stream, argument, ',');)
        arguments.push_back(argument);
    return arguments;
}

/// Which game's texts a function reads: "spy" for SpyConfigHelp::getTip; "" for the running game.
std::string gameOf(const std::string& function)
{
    if (function.rfind("GlobalLoad", 0) == 0 || function.rfind("clientTexts", 0) == 0)
        return "ludo";
    const size_t end = function.find("ConfigHelp");
    std::string game = end == std::string::npos ? "" : function.substr(0, end);
    std::transform(game.begin(), game.end(), game.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return game;
}

} // namespace

std::vector<SourceText> findTexts(const std::string& code)
{
    static const std::regex call(
        R"(\b(\w+ConfigHelp::getTip|LobbyStyle::text|clientTexts\.get|tip|Global\w*LanguageHandle|say)\()");
    static const std::regex literal(R"re((\+\s*)?"([^"]*\w[^"]*)"\s*(\+)?)re");
    std::vector<SourceText> texts;
    for (std::sregex_iterator match(code.begin(), code.end(), call), end; match != end; ++match) {
        const std::string function = (*match)[1];
        const std::vector<std::string> arguments = argumentsAt(code, match->position() + match->length());
        const size_t key = function == "say" || function.rfind("Global", 0) == 0 ? 1 : 0; // these begin with the label
        // A third argument of the label helpers says that the text is shown as it is.
        const bool plain =
            function.rfind("Global", 0) == 0 && arguments.size() > 2 && arguments[2].find("false") == std::string::npos;
        if (key >= arguments.size() || plain)
            continue;
        for (std::sregex_iterator text(arguments[key].begin(), arguments[key].end(), literal); text != end; ++text)
            if (!(*text)[1].matched) // else it goes on with a key that has begun before
                texts.push_back({gameOf(function), (*text)[2], (*text)[3].matched});
    }
    return texts;
}
