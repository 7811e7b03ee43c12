#pragma once

/// A distance in points, a share of the parent's side, or both: "40", "50%", "100%-40".
struct Length {
    float points = 0;
    float share = 0;

    bool relative() const { return share != 0; }
    float of(float side) const { return share * side + points; }
};
