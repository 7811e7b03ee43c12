#pragma once

#include "engine/layout/Element.h"

/// Reads layout files, and puts a piece in the place of each <Use>.
///
/// A blank is "{name}" or "{name:otherwise}" in an attribute. `<Use layout="kit/Ribbon" text="SHOP"/>` becomes the
/// root of layout/kit/Ribbon.xml. The attributes of <Use> fill the blanks of that file; those that fit no blank are
/// given to the root. An attribute with a blank that stays open is left out.
class Pieces {
public:
    explicit Pieces(Findings& findings) : findings_(findings) {}

    std::optional<Element> read(const std::string& file);

    static void releaseAll();

private:
    using Attributes = std::vector<Element::Attribute>;

    std::optional<Element> complete(const Element& element, const Attributes& parameters, const Attributes& more = {});
    std::optional<Element> pieceFor(Element use);

    Findings& findings_;
    std::vector<std::string> open_;
};
