#pragma once

#include "SvgExpander.h"

/// The files made from one SVG: a texture, and for a sheet also the list of its frames.
struct SheetFiles {
    std::string png;
    /// Of a single picture only its density; "" when that is 1.
    std::string json;
};

SheetFiles makeSheet(SvgExpander& svg, unsigned threads);
