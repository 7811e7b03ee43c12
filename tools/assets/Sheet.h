#pragma once

#include "SvgExpander.h"

/// The files made from one SVG: a texture, and for a sheet also the list of its frames.
struct SheetFiles {
    std::string png;
    /// "" for a single picture.
    std::string json;
};

SheetFiles makeSheet(SvgExpander& svg, unsigned threads);
