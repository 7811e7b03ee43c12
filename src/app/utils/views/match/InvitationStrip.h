#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <optional>
#include <string>

/// Asks a player in a running match whether to go elsewhere: to a friend's table, or to a tournament. The strip lies at
/// the top edge, and the match goes on below it. If the player does not answer, it goes by itself.
class InvitationStrip : public Node {
public:
    static constexpr int kZ = 121; // above the buttons of all matches

    /// Gets the player's answer, or nothing if they have let the time pass.
    using Answered = std::function<void(std::optional<bool> isAccepted)>;
    /// `question`: the key of a text. `isCostly`: a YES costs the player something, so that it is the red button.
    InvitationStrip(std::string title, std::string question, bool isCostly, Answered answered)
        : title_(std::move(title)), question_(std::move(question)), isCostly_(isCostly), answered_(std::move(answered))
    {
    }
    /// A friend's invitation. `from`: the friend's name. `ante`: what the friend's table costs, or 0.
    InvitationStrip(const std::string& from, int gameId, long long ante, Answered answered);

    void setTitle(std::string title);

protected:
    void onEnter() override;

private:
    void showTexts() const;
    void countDown();
    void comeDown();
    void end(std::optional<bool> isAccepted);

    std::string title_;
    const std::string question_;
    const bool isCostly_;
    Answered answered_; // null once the strip is on its way out
    Node* panel_ = nullptr;
    float secondsLeft_ = 15;
    float secondsShown_ = 0; // since the strip last came down
};
