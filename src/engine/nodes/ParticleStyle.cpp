/*
 * Turns a particle file into a ParticleStyle. fileFor() makes the file's name, read() opens it and
 * checks its root element, and take() receives the attributes one by one. An attribute that is not
 * in the file leaves its field at the default from the header.
 */
#include "engine/nodes/ParticleStyle.h"

#include "engine/layout/AnimationFile.h"
#include "engine/layout/Element.h"
#include "engine/layout/Values.h"

namespace {

/// "3" is as good as "3 3".
void readValue(const std::string& text, ParticleStyle::Span& span)
{
    // A single number is both front() and back(), which makes the span a fixed value.
    const auto numbers = readNumbers(text, 1, 2);
    span = {numbers.front(), numbers.back()};
}

} // namespace

std::string ParticleStyle::fileFor(const std::string& clientName)
{
    std::string name = AnimationFile::nameFor(clientName);
    // Only the leading folder is exchanged: "animate/yahtzee/sparks.xml" becomes
    // "particles/yahtzee/sparks.xml". Other names come back as nameFor() gave them.
    const std::string animations = "animate/";
    return name.compare(0, animations.size(), animations) == 0 ? "particles/" + name.substr(animations.size()) : name;
}

std::shared_ptr<const ParticleStyle> ParticleStyle::read(const std::string& file, Findings& findings)
{
    auto root = Element::read(file, findings);
    if (!root)
        return nullptr;
    if (root->name != "Particles") {
        findings.add(root->where, "is no <Particles>");
        return nullptr;
    }
    auto style = std::make_shared<ParticleStyle>();
    readAttributes(*root, findings,
                   [&](const std::string& name, const std::string& value) { return style->take(name, value); });
    if (!style->picture.empty())
        findings.addPicture(root->where, style->picture);
    return style;
}

// Returns false for a name it does not know, and then changes nothing.
bool ParticleStyle::take(const std::string& attribute, const std::string& value)
{
    if (attribute == "picture")
        picture = value;
    else if (attribute == "rate")
        ::readValue(value, rate);
    else if (attribute == "area")
        ::readValue(value, area);
    else if (attribute == "life")
        readValue(value, life);
    else if (attribute == "direction")
        readValue(value, direction);
    else if (attribute == "speed")
        readValue(value, speed);
    else if (attribute == "gravity")
        ::readValue(value, gravity);
    else if (attribute == "size")
        readValue(value, size);
    else if (attribute == "color") {
        // With one word, front() and back() are the same, so the particles keep one colour for
        // life.
        const auto words = splitWords(value);
        ::readValue(words.empty() ? "" : words.front(), color);
        ::readValue(words.back(), lastColor);
    } else
        return false;
    return true;
}
