#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/layout/Length.h"
#include "engine/scene/Action.h"

#include <initializer_list>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

// How the values of attributes are written in layout files. A value that cannot be read throws std::invalid_argument
// with a message for its author. Numbers that belong together are separated by spaces.

/// The name of a picture: "#btn_play.png" is a frame of a sheet, anything else a file.
struct PictureName {
    std::string name;
    operator const std::string&() const { return name; }
};

std::vector<float> readNumbers(const std::string& text, size_t least, size_t most);
std::vector<std::string> splitWords(const std::string& text);

void readValue(const std::string& text, std::string& value);
void readValue(const std::string& text, PictureName& value);
void readValue(const std::string& text, float& value);
void readValue(const std::string& text, int& value);
void readValue(const std::string& text, bool& value);
/// "#rrggbb", or "#rrggbbaa" with an opacity.
void readValue(const std::string& text, Color& value);
void readValue(const std::string& text, Vec2& value);
void readValue(const std::string& text, Size& value);
/// "x y width height".
void readValue(const std::string& text, Rect& value);
void readValue(const std::string& text, Length& value);
/// The name that the ease has in code, such as "QuadOut".
void readValue(const std::string& text, Ease& value);

template <class T> T valueOf(const std::string& text)
{
    T value{};
    readValue(text, value);
    return value;
}

template <class T> T choose(const std::string& word, std::initializer_list<std::pair<const char*, T>> choices)
{
    std::string known;
    for (const auto& [name, value] : choices) {
        if (word == name)
            return value;
        known += known.empty() ? name : std::string(", ") + name;
    }
    throw std::invalid_argument("\"" + word + "\" is none of " + known);
}
