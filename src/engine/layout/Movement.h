#pragma once

#include "engine/layout/Element.h"
#include "engine/layout/Keys.h"

#include <optional>

/// What an animation does to a part at one moment, on top of where its file puts the part.
struct Pose {
    Vec2 offset;
    Vec2 scale{1, 1};
    float rotation = 0;
    // Where these are set, they replace what the file says.
    std::optional<float> opacity;
    std::optional<Color> color;
    const std::string* picture = nullptr;
};

/// What a movement does to all parts that have a certain name.
class MovementTrack {
public:
    static MovementTrack read(const Element& element, Ease usual, Findings& findings);

    const std::string& part() const { return part_; }
    float end() const;
    void apply(float time, Pose& pose) const;

private:
    bool take(const std::string& attribute, const std::string& value);

    std::string part_;
    Ease ease_ = Ease::Linear;
    Keys<float> x_, y_, scaleX_, scaleY_, rotation_, opacity_;
    Keys<Color> color_;
    Keys<std::string> picture_;
};

/// One of the things that an animation can do, such as "idle" or "win".
struct Movement {
    static Movement read(const Element& element, Findings& findings);

    std::string name;
    float seconds = 0;
    bool loop = false;
    std::vector<MovementTrack> tracks;
};
