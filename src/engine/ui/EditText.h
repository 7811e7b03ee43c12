#pragma once

#include <string>
#include <vector>

/// A line of UTF-8 text that is being edited, with its caret and the rules for what may be typed. The caret never
/// stands inside what a reader takes for one character, such as an emoji of several code points.
class EditText {
public:
    const std::string& text() const { return text_; }
    /// The caret's position, in bytes from the start.
    size_t caret() const { return caret_; }
    void setCaret(size_t caret);
    void selectAll() { isSelected_ = !text_.empty(); }
    bool isSelected() const { return isSelected_; }

    /// Sets the length up to which the player can type, in code points. 0 means no limit.
    void setMaxLength(size_t codePoints) { maxLength_ = codePoints; }
    /// Sets whether only digits can be typed. Digits of other scripts turn into 0 to 9.
    void setNumeric(bool numeric) { numeric_ = numeric; }

    /// Sets any text, whatever the rules for typing. It becomes a single line.
    void setText(const std::string& text);
    /// Inserts text at the caret. Leaves out what the player may not type.
    void type(const std::string& typed);
    void eraseBackwards();
    void eraseForwards();
    void stepBackwards() { setCaret(isSelected_ ? 0 : before()); }
    void stepForwards() { setCaret(isSelected_ ? text_.size() : after()); }

    /// Where the caret can stand in a text, in bytes.
    static std::vector<size_t> places(const std::string& text);

private:
    size_t before() const;
    size_t after() const;
    std::string allowed(const std::string& typed) const;
    bool eraseSelected();

    std::string text_;
    size_t caret_ = 0;
    bool isSelected_ = false;
    size_t maxLength_ = 0;
    bool numeric_ = false;
};
