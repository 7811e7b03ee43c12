#pragma once

#include <algorithm>
#include <cmath>

// Unless a comment says otherwise, positions and sizes are in design points, with the origin in the lower left corner
// and y up. Rotations are degrees, clockwise.

struct Vec2 {
    float x = 0;
    float y = 0;

    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2 operator*(float f) const { return {x * f, y * f}; }
    Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    bool operator==(Vec2 o) const { return x == o.x && y == o.y; }
    bool operator!=(Vec2 o) const { return !(*this == o); }
    float length() const { return std::hypot(x, y); }
    float distance(Vec2 o) const { return (*this - o).length(); }
};

struct Size {
    float width = 0;
    float height = 0;

    bool operator==(Size o) const { return width == o.width && height == o.height; }
    bool operator!=(Size o) const { return !(*this == o); }
    Size operator*(float f) const { return {width * f, height * f}; }
};

struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    float right() const { return x + width; }
    float top() const { return y + height; }
    bool contains(Vec2 p) const { return p.x >= x && p.x <= right() && p.y >= y && p.y <= top(); }
    bool contains(const Rect& o) const { return o.x >= x && o.y >= y && o.right() <= right() && o.top() <= top(); }
    bool intersects(const Rect& o) const { return x < o.right() && o.x < right() && y < o.top() && o.y < top(); }
    bool empty() const { return !(width > 0 && height > 0); }
    bool operator==(const Rect& o) const { return x == o.x && y == o.y && width == o.width && height == o.height; }

    Rect operator&(const Rect& o) const
    {
        float left = std::max(x, o.x), bottom = std::max(y, o.y);
        return {left, bottom, std::max(std::min(right(), o.right()) - left, 0.0f),
                std::max(std::min(top(), o.top()) - bottom, 0.0f)};
    }
    Rect operator|(const Rect& o) const
    {
        if (empty() || o.empty())
            return empty() ? o : *this;
        float left = std::min(x, o.x), bottom = std::min(y, o.y);
        return {left, bottom, std::max(right(), o.right()) - left, std::max(top(), o.top()) - bottom};
    }
};

/// An affine map of the plane.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }

    /// The map that applies `inner` first, and then this map.
    Affine operator*(const Affine& inner) const
    {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
                b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }

    bool invertible() const { return std::fabs(a * d - b * c) > 1e-12f; }

    Affine inverse() const
    {
        float det = a * d - b * c;
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }

    /// The smallest upright rectangle around the mapped `r`.
    Rect bounds(const Rect& r) const
    {
        Vec2 p = apply({r.x, r.y}), q = apply({r.right(), r.y}), s = apply({r.x, r.top()}),
             t = apply({r.right(), r.top()});
        float left = std::min({p.x, q.x, s.x, t.x}), bottom = std::min({p.y, q.y, s.y, t.y});
        return {left, bottom, std::max({p.x, q.x, s.x, t.x}) - left, std::max({p.y, q.y, s.y, t.y}) - bottom};
    }
};
