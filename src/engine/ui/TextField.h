#pragma once

#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/TextTarget.h"
#include "engine/ui/EditText.h"

#include <functional>

/// A line of text that the player can edit. The field loses the keyboard when the player presses the return key or a
/// button elsewhere (on a phone, at any touch elsewhere), and when it is hidden or a popup opens over it. Anchored in
/// its middle.
class TextField : public Node, private TextTarget {
public:
    explicit TextField(Size size = {}, const std::string& background = {});

    const std::string& text() const { return edited_.text(); }
    void setText(const std::string& text);
    /// Sets the length up to which the player can type, in code points. 0 means no limit.
    void setMaxLength(size_t characters) { edited_.setMaxLength(characters); }
    void setNumeric(bool numeric) { edited_.setNumeric(numeric); }
    /// Sets whether a dot is shown for each character, as for passwords.
    void setSecret(bool secret);

    void setBackground(const std::string& picture);
    /// Sets the part of the background that stretches; see NineSlice.
    void setMiddle(Rect middle);
    void setFont(const std::string& font);
    void setTextSize(float size);
    void setTextColor(Color color);
    void setAlign(HAlign align);
    void setPlaceholder(const std::string& text);
    void setPlaceholderSize(float size);
    void setPlaceholderColor(Color color);

    /// Sets what the player may touch without losing the keyboard, such as the row that has a button to send.
    void setRow(Node& row) { row_ = &row; }

    bool editing() const { return editing_; }
    void beginEditing();
    void endEditing();
    void selectAll() override;

    std::function<void()> onBegan;
    /// Called when the player or code has changed the text. The function may change the text again.
    std::function<void()> onChanged;
    std::function<void()> onEnded;
    /// Called for the return key, after onEnded.
    std::function<void()> onReturn;

protected:
    bool lacksPicture() const override { return isAwaited(background_.frame()); }
    void draw(Renderer& renderer, const Affine& toScreen, float alpha) override;
    void onExit() override;

private:
    void typeText(const std::string& utf8) override;
    void composeText(const std::string& utf8) override;
    void eraseBackwards() override;
    void eraseForwards() override;
    void moveCaret(CaretMove move) override;
    std::string selectedText() const override;
    void submitText() override;
    void passKeyboardOn(bool back) override;
    void loseKeyboard() override;
    Rect textArea() const override;

    void edit(const std::function<void()>& change);
    void refresh();
    void blink();
    float room() const;
    float aligned(const Label& label) const;
    void placeText();
    void placeCaretAt(Vec2 point);
    std::string wholeText() const;
    std::string asShown(const std::string& text) const;
    size_t shownCaret() const;

    EditText edited_;
    std::string composed_;
    NineSlice background_;
    Label label_;
    Label placeholder_;
    ColorLayer caret_;
    ColorLayer selection_;
    HAlign align_ = HAlign::Left;
    float textLeft_ = 0;
    Ref<Node> row_;
    bool editing_ = false;
    bool secret_ = false;
    Timer blinking_;
};
