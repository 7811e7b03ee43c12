#pragma once

#include "engine/base/Color.h"

#include <string>

struct TextOutline {
    Color color;
    float width = 0;
};

/// How the letters of a font look.
struct Font {
    /// Each letter comes from the first of these families that has it, or else from any family on the machine.
    std::string families = "sans";
    int weight = 400;
    int boldWeight = 700;
    /// The size at which this font shows, whatever the text size of the label. 0 for fonts that follow the label.
    float size = 0;
    /// The colours of the fill at the top of the capitals and at their feet. They are multiplied by the colour of the
    /// text.
    Color top;
    Color bottom;
    /// The outline for labels that have none of their own.
    TextOutline outline;
};

/// The fonts by the names that the client uses. They are described in fonts/fonts.json.
class Fonts {
public:
    /// Finds out which fonts are installed. A thread can do this while the window opens.
    static void prepare();
    /// Reads fonts/fonts.json again. To be called when an update may have replaced the file.
    static void readAgain();
    /// The font of this name, or the default font, "", when the name is not described.
    static const Font& find(const std::string& name);
    /// Returns "zh-tw" when Chinese letters are to look as they do in Taiwan, otherwise "en".
    static inline const char* (*language)() = [] { return "en"; };
};
