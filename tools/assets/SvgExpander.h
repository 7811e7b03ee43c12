#pragma once

#include "Captions.h"
#include "SvgFile.h"

#include <map>
#include <memory>

/// A picture as plain SVG that stands by itself.
struct PlainSvg {
    std::string name;
    double width = 0, height = 0;
    /// What keeps its shape in each corner when the picture is stretched; 0 when that isn't said.
    double cornerWidth = 0, cornerHeight = 0;
    std::string text;
};

/// Turns a sheet as it is written into plain SVG: puts in the pieces that <use> names, also from other files, with the
/// colours and the size that they have in that place; the emojis; and the texts of a language.
class SvgExpander {
public:
    /// Without captions the texts stay as they are.
    SvgExpander(Sources& sources, const std::string& name, const Captions* captions = nullptr);

    /// True for a file that only holds pieces for others.
    bool isEmpty() const;
    /// Texels per point.
    double density() const;
    /// The frames of the sheet; none when the file is a single picture.
    std::vector<PlainSvg> frames();
    /// Everything as it lies in the file.
    PlainSvg whole();
    Problem problem(const std::string& frame, const std::string& message) const;

private:
    /// What an element has from those around it.
    struct Scope {
        const SvgFile* file;
        std::map<std::string, std::string> variables;
        double width = 0, height = 0;
        int depth = 0;
    };
    /// A piece of a file that another element names.
    struct Target {
        const SvgFile* file;
        pugi::xml_node node;
    };

    PlainSvg picture(pugi::xml_node source);
    PlainSvg measure(pugi::xml_node source) const;
    pugi::xml_node copy(Scope scope, pugi::xml_node from, pugi::xml_node to);
    void copyChildren(const Scope& scope, pugi::xml_node from, pugi::xml_node to);
    void copyAttributes(const Scope& scope, pugi::xml_node from, pugi::xml_node to, const std::string& style);
    void copyText(const Scope& scope, pugi::xml_node text, pugi::xml_node to);
    void use(const Scope& scope, pugi::xml_node from, pugi::xml_node to);
    void useViewport(const Scope& outer, pugi::xml_node from, Scope inner, pugi::xml_node target, pugi::xml_node to);
    std::string emoji(const Scope& scope, pugi::xml_node image) const;

    /// Takes the variables of a node's classes and style into the scope and answers with the rest.
    std::string takeStyle(Scope& scope, pugi::xml_node node) const;
    void enterViewport(Scope& scope, pugi::xml_node place, pugi::xml_node viewport) const;
    std::string withVariables(const Scope& scope, pugi::xml_node place, const std::string& value) const;
    std::string evaluate(const Scope& scope, const std::string& name, const std::string& value, pugi::xml_node place);
    Target find(const Scope& scope, pugi::xml_node place, const std::string& reference);
    /// Copies what a reference names into the picture's <defs> and answers "#" and its new id.
    std::string define(const Scope& scope, pugi::xml_node place, const std::string& reference);
    const SvgFile& file(const std::string& name);

    Sources& sources_;
    const Captions* captions_;
    std::map<std::string, std::unique_ptr<SvgFile>> files_;
    const SvgFile& sheet_;
    pugi::xml_node definitions_;
    int definitionCount_ = 0;
};
