#pragma once

/// How a scroll view's content moves by itself, on one axis, once the finger has left it.
class Glide {
public:
    /// `low` and `high` are the ends. Without `bounce`, the content stops dead at them.
    Glide(float start, float speed, float low, float high, bool bounce);

    float duration() const { return duration_; }
    float at(float seconds) const;

private:
    void springBack(float pull, float speed);

    float start_;
    float speed_;
    float freeTime_ = 0;
    float rest_;
    float pull_ = 0;
    float springSpeed_ = 0;
    float duration_ = 0;
};
