#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

namespace spy {

/// Where the player writes. The host app has one box for every text; this knows what it is for just now, and nobody
/// else touches it. A text that comes when it has been closed goes nowhere, and the player hears so.
class WritingBox {
public:
    enum Use { Nothing, Chat, Clue, Guess };
    /// Sends the text, or says what is wrong with it; then the player can mend it.
    using Send = std::function<std::string(const std::string& text)>;

    /// `onChange` hears that the box has another use, or none.
    WritingBox(Node& scene, std::function<void()> onChange) : scene_(scene), onChange_(std::move(onChange)) {}
    WritingBox(const WritingBox&) = delete;

    /// `title` takes the place of the usual one.
    void open(Use use, Send send, const std::string& text = "", const std::string& title = "");
    void close();
    Use use() const { return use_; }
    /// What the player has last written for this, and not sent.
    std::string draft(Use use) const { return drafts_[use]; }
    /// Seconds until one may open by itself. Whoever was writing when the last one was closed writes on for a moment.
    float rest() const;

private:
    void take(const std::string& text, const Send& send);
    void setUse(Use use);

    Node& scene_;
    const std::function<void()> onChange_;
    Use use_ = Nothing;
    std::string drafts_[Guess + 1]; // by use
    int opened_ = 0;                // so many times
    double mayOpen_ = 0;
};

} // namespace spy
