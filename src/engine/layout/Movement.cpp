/*
 * Turns the elements of an animation file into movements, and works out what each movement does to
 * a part at a given time. Movement::read() takes the movement's own attributes first and then one
 * track for each <Track> child, handing down its ease as the default. Once read, a track is only
 * asked: end() tells when its last key comes, and apply() lays its values onto a pose that other
 * tracks may have changed already.
 */
#include "engine/layout/Movement.h"

MovementTrack MovementTrack::read(const Element& element, Ease usual, Findings& findings)
{
    MovementTrack track;
    track.ease_ = usual;
    readAttributes(element, findings,
                   [&](const std::string& name, const std::string& value) { return track.take(name, value); });
    track.picture_.forEach([&](const std::string& picture) { findings.addPicture(element.where, picture); });
    return track;
}

// Returns false for a name that it does not know. "scale" fills both directions, so a scaleX taken
// after it replaces the horizontal half alone.
bool MovementTrack::take(const std::string& attribute, const std::string& value)
{
    if (attribute == "part")
        part_ = value;
    else if (attribute == "ease")
        ease_ = valueOf<Ease>(value);
    else if (attribute == "x")
        x_ = Keys<float>::read(value);
    else if (attribute == "y")
        y_ = Keys<float>::read(value);
    else if (attribute == "scale")
        scaleX_ = scaleY_ = Keys<float>::read(value);
    else if (attribute == "scaleX")
        scaleX_ = Keys<float>::read(value);
    else if (attribute == "scaleY")
        scaleY_ = Keys<float>::read(value);
    else if (attribute == "rotation")
        rotation_ = Keys<float>::read(value);
    else if (attribute == "opacity")
        opacity_ = Keys<float>::read(value);
    else if (attribute == "color")
        color_ = Keys<Color>::read(value);
    else if (attribute == "picture")
        picture_ = Keys<std::string>::read(value);
    else
        return false;
    return true;
}

float MovementTrack::end() const
{
    float end = 0;
    for (const Keys<float>* keys : {&x_, &y_, &scaleX_, &scaleY_, &rotation_, &opacity_})
        end = std::max(end, keys->end());
    return std::max({end, color_.end(), picture_.end()});
}

// Offsets and rotations add up and scales multiply, so two tracks with scales 2 and 1.5 give 3.
// Opacity, color and picture replace what an earlier track has set.
void MovementTrack::apply(float time, Pose& pose) const
{
    auto now = [&](const Keys<float>& keys, float otherwise) {
        return keys.empty() ? otherwise : keys.at(time, ease_);
    };
    pose.offset += {now(x_, 0), now(y_, 0)};
    pose.scale = {pose.scale.x * now(scaleX_, 1), pose.scale.y * now(scaleY_, 1)};
    pose.rotation += now(rotation_, 0);
    if (!opacity_.empty())
        pose.opacity = opacity_.at(time, ease_);
    if (!color_.empty())
        pose.color = color_.at(time, ease_);
    // The pose gets a pointer and no copy, so the track must outlive it.
    if (!picture_.empty())
        pose.picture = &picture_.at(time, ease_);
}

Movement Movement::read(const Element& element, Findings& findings)
{
    Movement movement;
    Ease ease = Ease::Linear;
    readAttributes(element, findings, [&](const std::string& name, const std::string& value) {
        if (name == "name")
            movement.name = value;
        else if (name == "seconds")
            movement.seconds = valueOf<float>(value);
        else if (name == "loop")
            movement.loop = valueOf<bool>(value);
        else if (name == "ease")
            ease = valueOf<Ease>(value);
        else
            return false;
        return true;
    });
    float end = 0;
    for (const Element& child : element.children) {
        if (child.name != "Track") {
            findings.add(child.where, "a movement has no <" + child.name + ">");
            continue;
        }
        movement.tracks.push_back(MovementTrack::read(child, ease, findings));
        end = std::max(end, movement.tracks.back().end());
    }
    // Without a length of its own, a movement lasts until its last key: tracks that end at 0.5 and
    // 1.2 give 1.2 seconds.
    if (movement.seconds <= 0)
        movement.seconds = end;
    if (end > movement.seconds)
        findings.add(element.where, "has keys after its end");
    return movement;
}
