#pragma once

#include "engine/nodes/NineSlice.h"

#include <functional>

class Label;

/// What a finger does to a button. A touch ends with Release when the finger is lifted on the button, otherwise with
/// Cancel.
enum class TouchPhase { Press, Move, Release, Cancel };

/// A picture that can be pressed. The button has the picture's size until it is given another. Anchored in its middle.
/// It keeps its touches from what lies below. While it is disabled, hidden or inside a hidden node it takes none.
class Button : public Node {
public:
    /// "#name.png" is a frame of a loaded sheet, anything else a file.
    explicit Button(const std::string& picture = {}, const std::string& pressed = {}, const std::string& disabled = {});

    /// Sets the usual picture. Returns false, and changes nothing, when there is no such picture.
    bool setPicture(const std::string& picture);
    /// Sets the picture for the pressed or the disabled button. Without one, the usual picture shows.
    bool setPressedPicture(const std::string& picture);
    bool setDisabledPicture(const std::string& picture);
    /// Sets the part of each picture that stretches; see NineSlice.
    void setMiddle(Rect middle);
    void setSize(Size size) override;

    /// Sets how much the button grows while it is pressed: -0.1 shows it at 0.9 of its size.
    void setPressZoom(float zoom) { pressZoom_ = zoom; }

    Label& title();

    bool enabled() const { return enabled_; }
    void setEnabled(bool enabled);
    bool pressed() const { return pressed_; }

    std::function<void()> onClick;
    std::function<void(TouchPhase)> onPhase;

protected:
    virtual void click();

    bool lacksPicture() const override;
    void drawTree(Renderer& renderer, const Affine& parentToScreen, float parentAlpha) override;
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;

private:
    bool canPress() const { return enabled_ && visibleOnStage(); }
    void setPressed(bool pressed);
    NineSlice& picture();

    NineSlice picture_;
    NineSlice pressedPicture_;
    NineSlice disabledPicture_;
    Ref<Label> title_;
    float pressZoom_ = 0;
    bool sized_ = false;
    bool enabled_ = true;
    bool pressed_ = false;
};
