#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

namespace spy {

/// The box in which the player writes. The host app has a single one for all texts, which only this class opens and
/// closes. A text that arrives after the box was closed is not sent, and a notice tells the player.
class WritingBox {
public:
    enum Use { Nothing, Chat, Clue, Guess };
    /// Sends the text, and returns "". If something is wrong with the text, returns what, and the player can mend it.
    using Send = std::function<std::string(const std::string& text)>;

    /// `onChange` is called when the box gets another use, or none.
    WritingBox(Node& scene, std::function<void()> onChange) : scene_(scene), onChange_(std::move(onChange)) {}
    WritingBox(const WritingBox&) = delete;

    /// Opens the box with this text in it. `title` replaces the usual one.
    void open(Use use, Send send, const std::string& text = "", const std::string& title = "");
    void close();
    Use use() const { return use_; }
    /// The text that the player has last written for this use, and not sent.
    std::string draft(Use use) const { return drafts_[use]; }
    /// Seconds until the box may open by itself. A player who was writing when it closed goes on typing for a moment.
    float rest() const;

private:
    void take(const std::string& text, const Send& send);
    void setUse(Use use);

    Node& scene_;
    const std::function<void()> onChange_;
    Use use_ = Nothing;
    std::string drafts_[Guess + 1]; // one for each use
    int opened_ = 0;                // how often the box was opened
    double mayOpen_ = 0;
};

} // namespace spy
