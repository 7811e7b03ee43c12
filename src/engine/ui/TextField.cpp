#include "engine/ui/TextField.h"

#include "engine/base/Errors.h"
#include "engine/layout/LayoutFile.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TouchDispatcher.h"

namespace {

constexpr float kPadding = 20;
constexpr float kCaretWidth = 2;
constexpr float kBlink = 0.5f;
const std::string kDot = "•";
const Color kSelection{150, 200, 255};

bool readsFromRight(const Label& label)
{
    return label.caret(0).x > label.caret(label.text().size()).x;
}

bool isInReach(const TextField& field)
{
    return TouchDispatcher::buttonAt(*Stage::get().scene(), middleOf(field)) == &field;
}

} // namespace

TextField::TextField(Size size, const std::string& background)
    : background_(background), caret_(Color::black(), 255, {}), selection_(kSelection, 255, {})
{
    setAnchor({0.5f, 0.5f});
    setSize(size);
    for (Label* label : {&label_, &placeholder_})
        label->setAnchor({0, 0.5f});
    setTextColor(Color::black());
    setPlaceholderColor({127, 127, 127});

    TouchListener listener;
    listener.canPress = [this] { return visibleOnStage(); };
    listener.began = [this](const Touch& touch) { return covers(touch.position); };
    listener.ended = [this](const Touch& touch) {
        if (!covers(touch.position))
            return;
        placeCaretAt(touch.position);
        beginEditing();
    };
    listenTouch(listener);
}

// ---- Appearance

void TextField::setBackground(const std::string& picture)
{
    background_.setPicture(picture);
    changed();
}

void TextField::setMiddle(Rect middle)
{
    background_.setMiddle(middle);
    changed();
}

void TextField::setFont(const std::string& font)
{
    label_.setFont(font);
    placeholder_.setFont(font);
    changed();
}

void TextField::setTextSize(float size)
{
    label_.setTextSize(size);
    changed();
}

void TextField::setTextColor(Color color)
{
    label_.setColor(color);
    caret_.setColor(color);
    changed();
}

void TextField::setAlign(HAlign align)
{
    align_ = align;
    changed();
}

void TextField::setSecret(bool secret)
{
    secret_ = secret;
    refresh();
}

void TextField::setPlaceholder(const std::string& text)
{
    placeholder_.setText(text);
    changed();
}

void TextField::setPlaceholderSize(float size)
{
    placeholder_.setTextSize(size);
    changed();
}

void TextField::setPlaceholderColor(Color color)
{
    placeholder_.setColor(color);
    changed();
}

// ---- Editing

void TextField::beginEditing()
{
    if (editing_ || !onStage())
        return;
    Stage::get().setTextTarget(row_ ? row_.get() : this, this);
    editing_ = true;
    blinking_ = every(kBlink, [this] { blink(); });
    refresh();
    notify(onBegan);
}

void TextField::endEditing()
{
    if (editing_)
        Stage::get().setTextTarget(nullptr, nullptr);
}

void TextField::loseKeyboard()
{
    if (!std::exchange(editing_, false))
        return;
    composed_.clear();
    edited_.setCaret(edited_.caret());
    blinking_.stop();
    refresh();
    notify(onEnded);
}

void TextField::onExit()
{
    if (std::exchange(editing_, false))
        Stage::get().setTextTarget(nullptr, nullptr);
}

void TextField::submitText()
{
    endEditing();
    notify(onReturn);
}

void TextField::passKeyboardOn(bool back)
{
    std::vector<TextField*> fields;
    const std::function<void(const Node&)> collect = [&](const Node& parent) {
        for (Node* child : parent.children()) {
            auto* field = dynamic_cast<TextField*>(child);
            if (field && (field == this || isInReach(*field)))
                fields.push_back(field);
            collect(*child);
        }
    };
    collect(*Stage::get().scene());
    const auto me = std::find(fields.begin(), fields.end(), this);
    const size_t step = back ? fields.size() - 1 : 1;
    if (me == fields.end())
        return;
    TextField& next = *fields[(size_t(me - fields.begin()) + step) % fields.size()];
    next.beginEditing();
    next.selectAll();
}

void TextField::blink()
{
    if (!visibleOnStage()) {
        endEditing();
        return;
    }
    caret_.setVisible(!caret_.visible());
    changed();
}

void TextField::edit(const std::function<void()>& change)
{
    const std::string before = text();
    change();
    composed_.clear();
    refresh();
    if (text() != before)
        notify(onChanged);
}

void TextField::setText(const std::string& text)
{
    edit([&] { edited_.setText(text); });
}
void TextField::typeText(const std::string& utf8)
{
    edit([&] { edited_.type(utf8); });
}
void TextField::eraseBackwards()
{
    edit([&] { edited_.eraseBackwards(); });
}
void TextField::eraseForwards()
{
    edit([&] { edited_.eraseForwards(); });
}
void TextField::moveCaret(CaretMove move)
{
    switch (move) {
    case CaretMove::Start: edited_.setCaret(0); break;
    case CaretMove::End: edited_.setCaret(text().size()); break;
    case CaretMove::Left: readsFromRight(label_) ? edited_.stepForwards() : edited_.stepBackwards(); break;
    case CaretMove::Right: readsFromRight(label_) ? edited_.stepBackwards() : edited_.stepForwards(); break;
    }
    refresh();
}

void TextField::selectAll()
{
    edited_.selectAll();
    refresh();
}

std::string TextField::selectedText() const
{
    return edited_.isSelected() && !secret_ ? text() : "";
}

void TextField::composeText(const std::string& utf8)
{
    composed_ = utf8;
    refresh();
}

// ---- The text in the field

std::string TextField::wholeText() const
{
    return std::string(text()).insert(edited_.caret(), composed_);
}

std::string TextField::asShown(const std::string& text) const
{
    if (!secret_ || text.empty())
        return text;
    std::string dots;
    for (size_t i = 1; i < EditText::places(text).size(); ++i)
        dots += kDot;
    return dots;
}

void TextField::refresh()
{
    label_.setText(asShown(wholeText()));
    caret_.setVisible(editing_);
    changed();
}

size_t TextField::shownCaret() const
{
    return asShown(wholeText().substr(0, edited_.caret() + composed_.size())).size();
}

float TextField::room() const
{
    return std::max(size().width - 2 * kPadding, 0.0f);
}

float TextField::aligned(const Label& label) const
{
    float spare = std::max(room() - label.size().width, 0.0f);
    const bool fromRight = label.text().empty() ? LayoutFile::isFromRight() : readsFromRight(label);
    bool right = align_ == HAlign::Right || (align_ == HAlign::Start && fromRight);
    return align_ == HAlign::Centre ? spare / 2 : right ? spare : 0;
}

/// Places the text in the field. If it is too long, its start shows or, while it is edited, the part with the caret.
void TextField::placeText()
{
    float spare = room() - label_.size().width;
    if (spare >= 0) {
        textLeft_ = aligned(label_);
    } else if (!editing_) {
        textLeft_ = readsFromRight(label_) ? spare : 0;
    } else {
        float caret = label_.caret(shownCaret()).x;
        textLeft_ = std::clamp(std::clamp(textLeft_, spare, 0.0f), -caret, room() - caret);
    }
    label_.setPosition(kPadding + textLeft_, size().height / 2);
}

void TextField::placeCaretAt(Vec2 point)
{
    composeText({});
    placeText();
    size_t caret = label_.offsetAt(label_.transform().inverse().apply(toLocal(point)));
    if (secret_) {
        const std::vector<size_t> places = EditText::places(text());
        caret = places[std::min(caret / kDot.size(), places.size() - 1)];
    }
    edited_.setCaret(caret);
    refresh();
}

Rect TextField::textArea() const
{
    return screenTransform().bounds({0, 0, size().width, size().height});
}

void TextField::draw(Renderer& renderer, const Affine& toScreen, float alpha)
{
    Size box = size();
    background_.setSize(box);
    background_.setPosition(box.width / 2, box.height / 2);
    background_.setColor(color());
    drawTreeOf(background_, renderer, toScreen, alpha);

    renderer.clipTo(toScreen, {kPadding - kCaretWidth, 0, room() + 2 * kCaretWidth, box.height});
    if (label_.text().empty()) {
        placeholder_.setScale(std::min(1.0f, room() / std::max(placeholder_.size().width, 1.0f)));
        placeholder_.setPosition(kPadding + aligned(placeholder_), box.height / 2);
        drawTreeOf(placeholder_, renderer, toScreen, alpha);
    }
    placeText();
    if (edited_.isSelected()) {
        selection_.setSize(label_.size());
        selection_.setPosition(label_.position().x, label_.position().y - label_.size().height / 2);
        drawTreeOf(selection_, renderer, toScreen, alpha);
    }
    drawTreeOf(label_, renderer, toScreen, alpha);
    if (editing_) {
        Rect caret = label_.transform().bounds(label_.caret(shownCaret()));
        caret_.setSize({kCaretWidth, caret.height});
        caret_.setPosition(caret.x - kCaretWidth / 2, caret.y);
        drawTreeOf(caret_, renderer, toScreen, alpha);
    }
    renderer.unclip();
}
