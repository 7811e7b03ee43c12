#include "engine/ui/EditText.h"

#include <algorithm>
#include <memory>
#include <pango/pango.h>

namespace {

std::string valid(const std::string& text)
{
    std::unique_ptr<char, void (*)(void*)> repaired(g_utf8_make_valid(text.data(), gssize(text.size())), g_free);
    return repaired.get();
}

size_t length(const std::string& text)
{
    return size_t(g_utf8_strlen(text.data(), gssize(text.size())));
}

std::string oneLine(std::string text)
{
    text = valid(text);
    std::replace(text.begin(), text.end(), '\n', ' ');
    text.erase(std::remove_if(text.begin(), text.end(), [](char c) { return g_ascii_iscntrl(c); }), text.end());
    return text;
}

std::string digits(const std::string& text)
{
    std::string kept;
    for (const char* at = text.c_str(); *at; at = g_utf8_next_char(at))
        if (int value = g_unichar_digit_value(g_utf8_get_char(at)); value >= 0)
            kept += char('0' + value);
    return kept;
}

} // namespace

std::vector<size_t> EditText::places(const std::string& text)
{
    std::vector<PangoLogAttr> attributes(length(text) + 1);
    pango_get_log_attrs(text.data(), int(text.size()), -1, pango_language_get_default(), attributes.data(),
                        int(attributes.size()));
    std::vector<size_t> places;
    const char* at = text.c_str();
    for (const PangoLogAttr& attribute : attributes) {
        if (attribute.is_cursor_position)
            places.push_back(size_t(at - text.c_str()));
        at = g_utf8_next_char(at);
    }
    return places;
}

void EditText::setText(const std::string& text)
{
    text_ = oneLine(text);
    setCaret(text_.size());
}

void EditText::setCaret(size_t caret)
{
    caret_ = caret;
    isSelected_ = false;
}

bool EditText::eraseSelected()
{
    const bool erases = isSelected_;
    if (erases)
        setText({});
    return erases;
}

void EditText::type(const std::string& typed)
{
    eraseSelected();
    std::string added = allowed(typed);
    text_.insert(caret_, added);
    caret_ += added.size();
}

std::string EditText::allowed(const std::string& typed) const
{
    std::string text = numeric_ ? digits(oneLine(typed)) : oneLine(typed);
    if (maxLength_ == 0)
        return text;
    size_t used = length(text_), room = maxLength_ > used ? maxLength_ - used : 0, end = 0;
    for (size_t place : places(text))
        if (length(text.substr(0, place)) <= room)
            end = place;
    return text.substr(0, end);
}

size_t EditText::before() const
{
    size_t last = 0;
    for (size_t place : places(text_))
        if (place < caret_)
            last = place;
    return last;
}

size_t EditText::after() const
{
    for (size_t place : places(text_))
        if (place > caret_)
            return place;
    return text_.size();
}

void EditText::eraseBackwards()
{
    if (eraseSelected())
        return;
    size_t from = before();
    text_.erase(from, caret_ - from);
    caret_ = from;
}

void EditText::eraseForwards()
{
    if (!eraseSelected())
        text_.erase(caret_, after() - caret_);
}
