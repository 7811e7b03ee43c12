#pragma once

#include <functional>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

/// What is found wrong while layout and animation files are read.
struct Findings {
    /// A line each, beginning with the place: "layout/ludo/Hall.xml:12: ...".
    std::vector<std::string> lines;
    /// Whether there is such a picture. Without this function nobody asks.
    std::function<bool(const std::string& picture)> knowsPicture;

    void log() const;
};

/// A layout or animation file as it was written, which can say where something in it stands.
class XmlFile {
public:
    /// Nothing when the file is missing or damaged.
    static std::shared_ptr<const XmlFile> read(const std::string& name, Findings& findings);
    /// The same for files that are used again and again: they are read once, and kept until releaseKept.
    static std::shared_ptr<const XmlFile> keep(const std::string& name, Findings& findings);
    static void releaseKept();
    /// What client names have in common, whichever way they are written: "res/layout/a.csb" is "layout/a".
    static std::string plainName(const std::string& clientName);

    const std::string& name() const { return name_; }
    pugi::xml_node root() const { return document_.document_element(); }
    /// "layout/ludo/Hall.xml:12".
    std::string where(pugi::xml_node element) const { return where(element.offset_debug()); }

private:
    std::string where(ptrdiff_t offset) const;

    std::string name_;
    std::string text_;
    pugi::xml_document document_;
};
