#pragma once

#include "engine/nodes/TextFlow.h"

#include <optional>
#include <string>

/// A line or paragraph in several colours, written as `Markup` explains:
/// `add<RichText>("[color=5AB3FF]Layla:[/color] hello", 24)`.
class RichText : public TextFlow {
public:
    static constexpr Color kBrown{139, 69, 19};

    /// Looks that take the place of the text's own colours. With both, the first run is a plain heading in the default
    /// colour and the others are outlined and a little smaller.
    struct Accents {
        std::optional<Color> rest;
        std::optional<Color> outline;
        float outlineSize = 0;
    };

    /// With a width the text wraps at it. Without a font it gets the one of the interface language.
    explicit RichText(const std::string& text, float fontSize = 20, Color defaultColor = kBrown, float width = 0,
                      const std::string& font = {});
    RichText(const std::string& text, float fontSize, Color defaultColor, float width, const std::string& font,
             const Accents& accents);

    /// Another text, without accents.
    void setString(const std::string& text);

private:
    void show(const std::string& text, const Accents& accents);

    float fontSize_;
    Color defaultColor_;
    std::string font_;
};
