#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

namespace spy {

/// The box in which the player writes. The host app has a single one for all texts. A text that arrives after the box
/// was closed is not sent but becomes the draft, and a notice tells the player.
class WritingBox {
public:
    enum Use { Nothing, Chat, Clue, Guess };
    /// Sends the text. Returns "", or what the player has to mend in the text before it can be sent.
    using Send = std::function<std::string(const std::string& text)>;

    WritingBox(Node& scene, std::function<void()> onChange) : scene_(scene), onChange_(std::move(onChange)) {}
    WritingBox(const WritingBox&) = delete;

    /// Opens the box with this text in it. `title` replaces the usual one.
    void open(Use use, Send send, const std::string& text = "", const std::string& title = "");
    void close();
    Use use() const { return use_; }
    /// The text that the player left unsent when the box last had this use. On phones, this is only a text that came
    /// too late, since the host app does not pass on unsent ones.
    std::string draft(Use use) const { return drafts_[use]; }
    /// Whether the player may still be typing, since the box has been open a moment ago. Then it must not open unasked.
    bool hasJustClosed() const;

private:
    void take(const std::string& text, const Send& send);
    void setUse(Use use);

    Node& scene_;
    const std::function<void()> onChange_;
    Use use_ = Nothing;
    std::string drafts_[Guess + 1];
    int opened_ = 0;
    double mayOpen_ = 0; // when the box may open unasked, by the stage's clock
};

} // namespace spy
