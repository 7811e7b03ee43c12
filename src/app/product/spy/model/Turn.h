#pragma once

#include "app/product/spy/model/Phase.h"

#include <functional>
#include <optional>
#include <string>

namespace spy {

/// A stage as the server has sent it, and what the player has said in it. When the line breaks, the server may not have
/// received the player's words, and the stage that it sends next may be this one or a later one.
class Turn {
public:
    /// `waited`: the seconds since the message with the stage arrived.
    explicit Turn(Phase phase, double waited = 0);

    const Phase& phase() const { return phase_; }
    /// Whether `other` is this turn, sent once more. Only players who are still here are compared.
    bool isSame(const Turn& other, const std::function<bool(long long player)>& isHere) const;
    /// Whether `other` ends clearly later: then it is a later turn, even with the same players.
    bool endsBefore(const Turn& other) const;
    void setLeft(int seconds);

    std::optional<std::string> said;

private:
    Phase phase_;
    double end_ = 0; // when the stage ends, by a clock that goes on while the program sleeps; 0 for no end
};

} // namespace spy
