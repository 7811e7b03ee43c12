#pragma once

#include "engine/scene/Node.h"
#include "engine/text/Align.h"

#include <memory>
#include <vector>

class Sprite;
class TextMesh;

/// A text with pieces in different looks and pictures between them. It is as large as its content, or wraps at a width;
/// its size follows each change at once. Anchored in its middle.
class TextFlow : public Node {
public:
    struct Look {
        Color color;
        float textSize = 20;
        std::string font;
        float opacity = 255;
        Color outlineColor;
        float outlineWidth = 0;
    };

    /// A width of 0 fits the content.
    explicit TextFlow(float width = 0);
    ~TextFlow() override;

    void push(const std::string& text, const Look& look);
    /// Adds a picture, level with the middle of the text before it, in its own size unless `size` is given.
    void pushPicture(const std::string& picture, Size size = {});
    void clear();

    void setWidth(float width);
    void setAlign(HAlign align);

    void setSize(Size size) override { setWidth(size.width); }

protected:
    Size measure() override;
    Rect ownReach() const override;
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;

private:
    struct Element;

    std::vector<Element> elements_;
    float width_;
    HAlign align_ = HAlign::Start;
    std::unique_ptr<TextMesh> mesh_;
};
