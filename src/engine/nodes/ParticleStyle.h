#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/layout/Findings.h"

#include <memory>
#include <string>

/// How particles come, fly and go. It is written in a file below res/particles:
///
///     <Particles rate="70" life="0.3 0.8" speed="40 170" size="11 2" color="#fff6c8 #ff9a2000"/>
struct ParticleStyle {
    struct Span {
        float from = 0;
        float to = 0;
    };

    /// The file for a client's name: "yahtzee_sd/animate/sparks" is "particles/yahtzee/sparks.xml".
    static std::string fileFor(const std::string& clientName);
    /// Nothing when the file is missing or damaged.
    static std::shared_ptr<const ParticleStyle> read(const std::string& file, Findings& findings);

    std::string picture;    // round dots without one
    float rate = 30;        // how many come in a second
    Size area;              // where they come, around the node's place
    Span life{1, 1};        // seconds; each particle has its own between the two, like the next two
    Span direction{0, 360}; // degrees clockwise from straight up
    Span speed;             // points a second
    Vec2 gravity;           // what is added to their speed in a second
    Span size{10, 10};      // width at the beginning and at the end
    Color color, lastColor; // at the beginning and at the end

private:
    bool take(const std::string& attribute, const std::string& value);
};
