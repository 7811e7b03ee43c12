#pragma once

#include "engine/base/Geometry.h"

#include <string>

enum class CaretMove { Left, Right, Start, End };

/// Where typed text goes while a field has the keyboard.
class TextTarget {
public:
    virtual ~TextTarget() = default;
    virtual void typeText(const std::string& utf8) = 0;
    /// Shows what an input method offers but the player has not settled on yet. Replaces the last offer; "" removes it.
    virtual void composeText(const std::string& utf8) = 0;
    virtual void eraseBackwards() = 0;
    virtual void eraseForwards() = 0;
    virtual void moveCaret(CaretMove move) = 0;
    virtual void selectAll() = 0;
    /// The selected text, to be copied. "" when nothing is selected, or the text is secret.
    virtual std::string selectedText() const = 0;
    virtual void submitText() = 0;
    /// Gives the keyboard to the next text field or, with `back`, to the one before.
    virtual void passKeyboardOn(bool back) = 0;
    /// Where the field is on the screen.
    virtual Rect textArea() const = 0;
    /// Called when the keyboard has closed, or gone to another field.
    virtual void loseKeyboard() = 0;
};
