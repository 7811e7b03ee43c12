#pragma once

#include "engine/nodes/Label.h"

/// A label in the client's own font.
class LabelTTF : public Label {
public:
    static constexpr const char* kFont = "fonts/bold.ttf";

    explicit LabelTTF(const std::string& text, float size, Size box = {}) : Label(text, size, kFont) { setBox(box); }
};
