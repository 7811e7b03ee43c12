/*
 * Sets texts and pictures as one flowing text. The push functions collect elements, and each
 * change invalidates the size, so that measure() shapes them anew, fills mesh_ and places the
 * sprites. draw() draws the mesh first and the sprites over it. The sprites belong to their
 * elements and are not children of the node.
 */
#include "engine/nodes/TextFlow.h"

#include "engine/nodes/Sprite.h"
#include "engine/text/TextMesh.h"

struct TextFlow::Element {
    std::string text;
    Look look;
    std::unique_ptr<Sprite> picture; // null if the element is a text
};

TextFlow::TextFlow(float width) : width_(width), mesh_(std::make_unique<TextMesh>())
{
    setAnchor({0.5f, 0.5f});
}

// Defined here because Element is complete only in this file, and destroying the elements needs
// the whole type.
TextFlow::~TextFlow() = default;

void TextFlow::push(const std::string& text, const Look& look)
{
    elements_.push_back({text, look, nullptr});
    invalidateSize();
}

void TextFlow::pushPicture(const std::string& picture, Size size)
{
    auto sprite = std::make_unique<Sprite>(picture);
    // A picture that is not found adds nothing, so an element without text always has a sprite
    // with a frame, unless an empty text was pushed.
    if (!sprite->frame())
        return;
    if (size != Size{})
        sprite->setSize(size);
    // The picture gets the font and text size of the text before it, so that both have their middle at the same height.
    elements_.push_back({{}, elements_.empty() ? Look{} : elements_.back().look, std::move(sprite)});
    invalidateSize();
}

void TextFlow::clear()
{
    elements_.clear();
    invalidateSize();
}

void TextFlow::setWidth(float width)
{
    width_ = width;
    invalidateSize();
}

void TextFlow::setAlign(HAlign align)
{
    align_ = align;
    invalidateSize();
}

Size TextFlow::measure()
{
    std::vector<TextRun> runs;
    std::vector<TextPaint> paints;
    // Makes exactly one run and one paint for each element, in the same order. That is why
    // picture.run can serve as an index into elements_ below and in draw().
    for (const Element& element : elements_) {
        const Look& look = element.look;
        const Font& font = Fonts::find(look.font);
        Color color = look.color;
        // The opacity replaces the colour's own alpha and is limited first, as a value beyond 255
        // does not fit into the byte.
        color.a = uint8_t(std::clamp(look.opacity, 0.0f, 255.0f));
        runs.push_back({element.text, &font, look.textSize, false, element.picture ? element.picture->size() : Size{}});
        paints.emplace_back(font, color, TextOutline{look.outlineColor, look.outlineWidth});
    }
    ShapedText text(runs, {{width_, 0}, align_});
    for (const ShapedText::Picture& picture : text.pictures)
        elements_[picture.run].picture->setPosition(picture.middle);
    mesh_->setLook(std::move(paints));
    mesh_->setText(std::move(text));
    return mesh_->text().size;
}

Rect TextFlow::ownReach() const
{
    const Rect nodes = Node::ownReach(); // also measures the text, which updates mesh_
    return nodes | mesh_->reach();
}

void TextFlow::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    mesh_->draw(renderer, toScreen, alpha, grey() ? Effect::Grey : Effect::None);
    for (const ShapedText::Picture& picture : mesh_->text().pictures) {
        Sprite& sprite = *elements_[picture.run].picture;
        // Passed on at every drawing, since the sprites do not learn of the node's grey state
        // otherwise.
        sprite.setGrey(grey());
        drawTreeOf(sprite, renderer, toScreen, alpha);
    }
}
