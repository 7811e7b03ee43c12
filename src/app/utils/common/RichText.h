#pragma once

#include "engine/nodes/TextFlow.h"

#include <string>

/// A line or paragraph in several colours, written as `Markup` explains:
/// `add<RichText>("[color=5AB3FF]Layla:[/color] hello", 24)`.
class RichText : public TextFlow {
public:
    static constexpr Color kBrown{139, 69, 19};

    /// The text wraps at `width`, unless that is 0. Without a `font`, it gets the font of the interface language.
    explicit RichText(const std::string& text, float fontSize = 20, Color defaultColor = kBrown, float width = 0,
                      const std::string& font = {});

    void setString(const std::string& text);

private:
    float fontSize_;
    Color defaultColor_;
    std::string font_;
};
