#pragma once

#include "engine/layout/Findings.h"

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

/// An element of a layout or animation file, and where it stands: "layout/ludo/Hall.xml:12".
struct Element {
    struct Attribute {
        std::string name;
        std::string value;
        std::string where;
    };

    std::string name;
    std::string where;
    std::vector<Attribute> attributes;
    std::vector<Element> children;

    static std::optional<Element> read(const std::string& file, Findings& findings);

    const Attribute* attribute(const std::string& name) const;
    std::optional<Attribute> take(const std::string& name);
    std::vector<Element> takeChildren(const std::string& name);
};

/// Hands every attribute of an element to `take`, which returns false for an attribute that it does not know.
template <class F> void readAttributes(const Element& element, Findings& findings, F take)
{
    for (const Element::Attribute& attribute : element.attributes) {
        try {
            if (!take(attribute.name, attribute.value))
                findings.add(attribute.where, "<" + element.name + "> has no attribute " + attribute.name);
        } catch (const std::invalid_argument& error) {
            findings.add(attribute.where, attribute.name + ": " + error.what());
        }
    }
}

/// Brings a file's name into one form, whichever way the client writes it: "res/layout/a.csb" becomes "layout/a".
std::string plainName(const std::string& clientName);
