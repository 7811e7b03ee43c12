#pragma once

#include "app/utils/common/LayoutParts.h"
#include "engine/scene/Node.h"

#include <functional>
#include <string>

class Button;
class ColorLayer;
class Label;
class ScrollView;
class TextField;

namespace guess {

/// Where the player writes guesses, or talks to the others.
class TalkBar : public Node, public LayoutParts {
public:
    /// `layout` is that of the match, with `chat` in its "bg_chat".
    TalkBar(Node& layout, ScrollView& chat, std::function<void(const std::string& text)> onSent)
        : LayoutParts(layout), chat_(chat), onSent_(std::move(onSent))
    {
    }

    /// Makes the chat and the bar reach from the foot of the screen up to `top`.
    void setTop(float top);
    /// Lets the player write and talk, or says that they may not. `isAlone`: says nothing.
    void setOpen(bool open, bool isAlone = false);
    /// Shows a pointer to the field for the guess, unless the player has already used the field. `isNewDrawing`: the
    /// next letter replaces an old text in the field, but not one that the player is still writing.
    void askForGuess(bool isNewDrawing = true);
    void removePointer();
    /// Lets the pointer show again.
    void forgetPointer() { hasFoundField_ = false; }

protected:
    void onEnter() override;

private:
    void addField();
    void placeField();
    void placeChat();
    void showTexts();
    void showProhibition();
    void showVoice(bool voice);
    void onChanged();
    void send();
    void sendAndGoOn();

    ScrollView& chat_;
    const std::function<void(const std::string&)> onSent_;
    TextField* field_ = nullptr;
    ColorLayer* caret_ = nullptr;
    Ref<Node> pointer_;
    bool isOpen_ = true;
    bool hasFoundField_ = false;
    bool isOld_ = false; // the text in the field was written before this drawing
};

} // namespace guess
