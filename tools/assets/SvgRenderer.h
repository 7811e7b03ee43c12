#pragma once

#include "Picture.h"
#include "SvgExpander.h"

/// Draws plain SVG with this many texels per point. A text with data-fit="200" that comes out wider than that is made
/// smaller.
Picture renderSvg(const PlainSvg& svg, double density);
