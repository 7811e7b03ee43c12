#pragma once

#include "app/utils/common/LayoutParts.h"
#include "engine/scene/Node.h"

#include <functional>
#include <string>

class Button;
class ColorLayer;
class Label;
class TextField;

namespace guess {

/// Where the player writes what he guesses, or says something. While he draws he can do neither.
class TalkBar : public Node, public LayoutParts {
public:
    /// `layout` is that of the match.
    TalkBar(Node& layout, std::function<void(const std::string& text)> onSent)
        : LayoutParts(layout), onSent_(std::move(onSent))
    {
    }

    /// `isAlone`: nobody is here to talk to.
    void setOpen(bool open, bool isAlone = false);
    /// Shows him where to write it, until he has found that by himself.
    void askForGuess(bool isNewDrawing = true);
    /// The bar has another height.
    void placePointer();
    void removePointer();
    /// He has to find it anew.
    void forgetPointer() { hasFoundField_ = false; }

protected:
    void onEnter() override;

private:
    void addField();
    void placeField();
    void showTexts();
    void showProhibition();
    void showVoice(bool voice);
    void onChanged();
    void send();
    void sendAndGoOn();

    const std::function<void(const std::string&)> onSent_;
    TextField* field_ = nullptr;
    ColorLayer* caret_ = nullptr;
    Ref<Node> pointer_;
    bool isOpen_ = true;
    bool hasFoundField_ = false;
    bool isOld_ = false; // what stands in the field, since it was written before this drawing
};

} // namespace guess
