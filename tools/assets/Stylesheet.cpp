/*
 * Reads rules for classes from CSS into a flat list, one entry for each selector, and looks up an
 * element's classes in it. `add` can be called for several texts; their rules queue up in the
 * order of the calls. Nothing is merged here: a property may turn up repeatedly in an answer, with
 * the later rule behind the earlier.
 */
#include "Stylesheet.h"

#include "Problem.h"
#include "Text.h"

#include <algorithm>

namespace {

/// Blanks comments out, so that lines keep their numbers.
std::string withoutComments(std::string text)
{
    for (size_t start; (start = text.find("/*")) != std::string::npos;) {
        size_t end = text.find("*/", start);
        // A comment that isn't closed reaches to the end.
        end = end == std::string::npos ? text.size() : end + 2;
        std::replace_if(
            text.begin() + start, text.begin() + end, [](char c) { return c != '\n'; }, ' ');
    }
    return text;
}

} // namespace

Stylesheet::Declarations Stylesheet::parse(const std::string& text)
{
    Declarations declarations;
    for (const std::string& declaration : split(text, ';'))
        if (size_t colon = declaration.find(':'); colon != std::string::npos)
            declarations.emplace_back(trim(declaration.substr(0, colon)), trim(declaration.substr(colon + 1)));
    return declarations;
}

void Stylesheet::add(const std::string& css, const std::string& file, int firstLine)
{
    const std::string text = withoutComments(css);
    for (size_t start = text.find_first_not_of(" \t\r\n"); start != std::string::npos;) {
        const size_t open = text.find('{', start), close = text.find('}', start);
        const int line = firstLine + lineOf(text, start) - 1;
        // A missing { is npos and so greater than any }.
        if (open > close || close == std::string::npos)
            throw Problem(file, line, "this rule needs { and }");
        const Declarations declarations = parse(text.substr(open + 1, close - open - 1));
        for (const std::string& selector : split(text.substr(start, open - start), ',')) {
            const std::string name = trim(selector);
            if (name.size() < 2 || name[0] != '.' || name.find_first_of(" .:#>[", 1) != std::string::npos)
                throw Problem(file, line, "only rules for a class are understood, not \"" + name + "\"");
            rules_.emplace_back(name.substr(1), declarations);
        }
        start = text.find_first_not_of(" \t\r\n", close + 1);
    }
}

Stylesheet::Declarations Stylesheet::forClasses(const std::string& classes) const
{
    Declarations all;
    const std::vector<std::string> names = split(classes, ' ');
    // Goes by the rules, not by the names, so "button green" and "green button" get the same
    // answer.
    for (const auto& [name, declarations] : rules_)
        if (std::find(names.begin(), names.end(), name) != names.end())
            all.insert(all.end(), declarations.begin(), declarations.end());
    return all;
}
