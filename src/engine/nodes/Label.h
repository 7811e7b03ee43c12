#pragma once

#include "engine/scene/Node.h"
#include "engine/text/Align.h"

#include <memory>
#include <vector>

struct TextBox;
struct TextRun;
class TextMesh;

/// A text. Its size follows each change at once. Latin, Arabic, Chinese and emoji may stand in one line; a paragraph
/// that begins in Arabic reads from the right. Anchored in its middle.
class Label : public Node {
public:
    /// `font` is a name that the client uses ("fonts/bold.ttf", "Arial", "" for the default); see engine/text/Fonts.h.
    explicit Label(const std::string& text = {}, float textSize = 20, const std::string& font = {});
    ~Label() override;

    const std::string& text() const { return text_; }
    void setText(const std::string& text);
    const std::string& font() const { return font_; }
    void setFont(const std::string& font);
    float textSize() const { return textSize_; }
    void setTextSize(float size);
    /// Makes the text smaller when it is wider than `width`. Called again, it gives a shorter text its full size back.
    /// With `leastShare`, the text shrinks neither below that share of its full size nor below 18 points, so as to stay
    /// readable.
    void fit(float width, float leastShare = 0);
    void setBold(bool bold);

    /// Sets the room for the text. It wraps at the width, if need be within a word. Lines that do not fit into the
    /// height are left out, except the first. A width or height of 0 means no limit.
    void setBox(Size box);
    Size box() const { return box_; }
    void setAlign(HAlign horizontal, VAlign vertical = VAlign::Centre);
    HAlign align() const { return hAlign_; }
    /// Sets the space between lines, in addition to the font's own.
    void setLineSpacing(float points);

    void setOutline(Color color, float width);
    void clearOutline() { setOutline({}, 0); }
    bool hasOutline() const { return outlineWidth_ > 0; }
    void setShadow(Color color, Vec2 offset, float blur = 0);
    void clearShadow() { setShadow({0, 0, 0, 0}, {}); }

    void setSize(Size size) override { setBox(size); }
    void setColor(Color color) override;

    /// The area of each line's letters, from the base line to the top of the capitals.
    std::vector<Rect> lines() const;
    bool breaksWord() const;
    /// Whether lines are missing, since the box is too low for them.
    bool isCut() const;

    /// The caret before the byte `offset` of the text, as a rectangle without width.
    Rect caret(size_t offset) const;
    size_t offsetAt(Vec2 local) const;

protected:
    Size measure() override;
    Rect ownReach() const override;
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;

private:
    TextRun textRun() const;
    TextBox layout() const;
    void paint();

    std::string text_;
    std::string font_;
    float textSize_;
    float fullSize_;
    bool bold_ = false;
    Size box_;
    HAlign hAlign_ = HAlign::Start;
    VAlign vAlign_ = VAlign::Centre;
    float lineSpacing_ = 0;
    Color outlineColor_;
    float outlineWidth_ = 0;
    Color shadowColor_{0, 0, 0, 0};
    Vec2 shadowOffset_;
    float shadowBlur_ = 0;
    std::unique_ptr<TextMesh> mesh_;
};
