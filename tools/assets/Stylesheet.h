#pragma once

#include <string>
#include <utility>
#include <vector>

/// The few lines of CSS that sheets share: rules for classes, as in ".green, .go { --face: #1fae5b; fill: white }".
class Stylesheet {
public:
    using Declarations = std::vector<std::pair<std::string, std::string>>;

    /// `file` and `firstLine` say where the text stands, for messages.
    void add(const std::string& text, const std::string& file, int firstLine = 1);
    /// What the rules say about an element with these classes ("button green"), in the order of the rules.
    Declarations forClasses(const std::string& classes) const;
    /// The inside of a rule or of a style attribute.
    static Declarations parse(const std::string& text);

private:
    std::vector<std::pair<std::string, Declarations>> rules_;
};
