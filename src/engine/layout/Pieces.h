#pragma once

#include "engine/layout/Element.h"

/// Reads layout files, and puts a piece in the place of each <Use>. What it returns has neither <Use> nor blanks.
///
/// A blank is "{name}" or "{name:otherwise}" in an attribute. `<Use layout="common/Button" text="OK"/>` becomes the
/// root of layout/common/Button.xml. The attributes of <Use> fill the blanks of that file; those that fit no blank are
/// given to the root. An attribute with a blank that stays open is left out.
class Pieces {
public:
    explicit Pieces(Findings& findings) : findings_(findings) {}

    /// Reads a file with all its pieces, and returns its root. Returns nothing when the file is missing or damaged.
    std::optional<Element> read(const std::string& file);

    /// Forgets the pieces, which are kept after their first use.
    static void releaseAll();

private:
    using Attributes = std::vector<Element::Attribute>;

    std::optional<Element> complete(const Element& element, const Attributes& parameters, const Attributes& more = {});
    std::optional<Element> pieceFor(Element use);

    Findings& findings_;
    std::vector<std::string> open_;
};
