#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <optional>
#include <string>

/// Asks a player in a running match about a friend's invitation. The strip lies at the top edge, and the match goes on
/// below it. If the player does not answer, it goes by itself.
class InvitationStrip : public Node {
public:
    static constexpr int kZ = 121; // above the buttons of all matches

    /// Gets the player's answer, or nothing if they have let the time pass.
    using Answered = std::function<void(std::optional<bool> isAccepted)>;
    /// `from`: the friend's name. `ante`: what the friend's table costs, or 0.
    InvitationStrip(std::string from, int gameId, long long ante, Answered answered)
        : from_(std::move(from)), gameId_(gameId), ante_(ante), answered_(std::move(answered))
    {
    }

protected:
    void onEnter() override;

private:
    void showTexts() const;
    std::string title() const;
    void countDown();
    void comeDown();
    void end(std::optional<bool> isAccepted);

    const std::string from_;
    const int gameId_;
    const long long ante_;
    Answered answered_; // null once the strip is on its way out
    Node* panel_ = nullptr;
    float secondsLeft_ = 15;
    float secondsShown_ = 0; // since the strip last came down
};
