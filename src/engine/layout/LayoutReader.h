#pragma once

#include "engine/layout/Blueprint.h"
#include "engine/layout/XmlFile.h"

#include <map>
#include <optional>

/// Reads layout files into blueprints. What it cannot read is noted in the findings and left out.
class LayoutReader {
public:
    explicit LayoutReader(Findings& findings) : findings_(findings) {}

    std::optional<Blueprint> read(const XmlFile& file);

private:
    /// An element, and the file that it stands in.
    struct Place {
        const XmlFile* file;
        pugi::xml_node element;
    };
    struct Attribute {
        std::string value;
        Place place;
    };
    using Attributes = std::map<std::string, Attribute>;

    std::optional<Blueprint> readElement(Place place, const Attributes& parameters, Attributes attributes);
    std::optional<Blueprint> readUse(Place place, Attributes attributes);
    void readChildren(Place place, const Attributes& parameters, Blueprint& parent);
    void addSetters(Blueprint& blueprint, const Attributes& attributes);
    static void addAttributes(Place place, const Attributes& parameters, Attributes& attributes);
    static std::optional<Attribute> fillIn(Attribute attribute, const Attributes& parameters);
    void report(Place place, const std::string& what);

    Findings& findings_;
    std::vector<std::string> open_;
};
