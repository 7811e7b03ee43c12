#include "engine/nodes/Label.h"

#include "engine/text/TextMesh.h"

#include <algorithm>
#include <cmath>

Label::Label(const std::string& text, float textSize, const std::string& font)
    : text_(text), font_(font), textSize_(textSize), fullSize_(textSize), mesh_(std::make_unique<TextMesh>())
{
    setAnchor({0.5f, 0.5f});
    invalidateSize();
    paint();
}

Label::~Label() = default;

void Label::setText(const std::string& text)
{
    if (text == text_)
        return;
    text_ = text;
    invalidateSize();
}

void Label::setFont(const std::string& font)
{
    font_ = font;
    invalidateSize();
    paint();
}

void Label::setTextSize(float size)
{
    textSize_ = fullSize_ = size;
    invalidateSize();
}

void Label::fit(float width, float leastShare)
{
    constexpr float kLeast = 18;
    const float full = fullSize_, least = leastShare > 0 ? std::min(full, std::max(full * leastShare, kLeast)) : 0;
    if (textSize_ < full)
        setTextSize(full);
    if (const float wide = size().width; wide > width)
        setTextSize(std::max(std::floor(full * width / wide), least));
    fullSize_ = full;
}

void Label::setBold(bool bold)
{
    bold_ = bold;
    invalidateSize();
}

void Label::setBox(Size box)
{
    box_ = box;
    invalidateSize();
}

void Label::setAlign(HAlign horizontal, VAlign vertical)
{
    hAlign_ = horizontal;
    vAlign_ = vertical;
    invalidateSize();
}

void Label::setLineSpacing(float points)
{
    lineSpacing_ = points;
    invalidateSize();
}

void Label::setOutline(Color color, float width)
{
    outlineColor_ = color;
    outlineWidth_ = width;
    paint();
}

void Label::setShadow(Color color, Vec2 offset, float blur)
{
    shadowColor_ = color;
    shadowOffset_ = offset;
    shadowBlur_ = blur;
    paint();
}

void Label::setColor(Color color)
{
    Node::setColor(color);
    paint();
}

std::vector<Rect> Label::lines() const
{
    const Paragraph paragraph({textRun()}, layout());
    std::vector<Rect> lines;
    for (const Paragraph::Line& line : paragraph.lines())
        lines.push_back({line.start.x, line.start.y, line.width, paragraph.capitals(0)});
    return lines;
}

bool Label::breaksWord() const
{
    return Paragraph({textRun()}, layout()).breaksWord();
}

bool Label::isCut() const
{
    TextBox whole = layout();
    whole.size.height = 0;
    return Paragraph({textRun()}, whole).lines().size() > lines().size();
}

Rect Label::caret(size_t offset) const
{
    return Paragraph({textRun()}, layout()).caret(offset);
}

size_t Label::offsetAt(Vec2 local) const
{
    return Paragraph({textRun()}, layout()).offsetAt(local);
}

TextRun Label::textRun() const
{
    return {text_, &Fonts::find(font_), textSize_, bold_};
}

TextBox Label::layout() const
{
    return {box_, hAlign_, vAlign_, lineSpacing_};
}

Size Label::measure()
{
    mesh_->setText(ShapedText({textRun()}, layout()));
    return mesh_->text().size;
}

void Label::paint()
{
    TextPaint paint(Fonts::find(font_), color(), {outlineColor_, outlineWidth_});
    mesh_->setLook({paint}, {shadowColor_, shadowOffset_, shadowBlur_});
    changed();
}

Rect Label::ownReach() const
{
    const Rect nodes = Node::ownReach(); // also measures the text, which updates mesh_
    return nodes | mesh_->reach();
}

void Label::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    mesh_->draw(renderer, toScreen, alpha, grey() ? Effect::Grey : Effect::None);
}
