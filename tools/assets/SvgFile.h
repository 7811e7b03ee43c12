#pragma once

#include "Problem.h"
#include "Sources.h"
#include "Stylesheet.h"

#include <pugixml.hpp>

/// One SVG file of the art folder with its stylesheets.
class SvgFile {
public:
    SvgFile(Sources& sources, const std::string& name);

    const std::string& name() const { return name_; }
    pugi::xml_node root() const { return document_.document_element(); }
    const Stylesheet& style() const { return style_; }
    pugi::xml_node byId(const std::string& id) const;
    /// A fault at this place of the file.
    Problem problem(pugi::xml_node place, const std::string& message) const;
    /// The name of another file as this one gives it ("../kit/kit.css"), relative to the art folder.
    std::string resolve(const std::string& reference) const;

private:
    int lineOf(pugi::xml_node node) const;
    void readStyles(Sources& sources);

    const std::string name_, fullName_;
    const std::string& text_;
    pugi::xml_document document_;
    Stylesheet style_;
};
