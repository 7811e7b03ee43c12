#pragma once

#include "engine/layout/Element.h"
#include "engine/layout/NodeKind.h"

#include <memory>
#include <vector>

/// A node of a layout file with all that lies below it: read once, built as often as needed.
class Blueprint {
public:
    static std::optional<Blueprint> read(const Element& element, Findings& findings);
    /// Reads a whole layout file, but not its movements, which only a Puppet can play.
    static std::optional<Blueprint> readFile(const std::string& file, Findings& findings);

    std::unique_ptr<Node> build() const;
    void readPicturesAhead() const;
    /// Gives an existing node the attributes and children that the file describes.
    void furnish(Node& node) const;

private:
    explicit Blueprint(const NodeKind& kind) : kind_(&kind) {}
    void readSheets(const Element& element, std::vector<std::string>& known);
    void readAttributes(const Element& element, Findings& findings);

    const NodeKind* kind_;
    std::vector<std::string> sheets_;
    std::vector<std::string> files_; // pictures that are files of their own
    std::vector<NodeKind::Setter> setters_;
    std::vector<Blueprint> children_;
};
