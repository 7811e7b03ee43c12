#pragma once

#include "app/product/spy/model/Phase.h"

#include <functional>
#include <optional>
#include <string>

namespace spy {

/// A stage as the player has been told of it, and what he has said in it. When the line breaks, the server may not have
/// heard him; and what it tells next may be this stage or a later one.
class Turn {
public:
    /// `waited`: seconds since it was told.
    explicit Turn(Phase phase, double waited = 0);

    const Phase& phase() const { return phase_; }
    /// Whether the other one is this turn, told once more. Of those who play, only who is still here counts.
    bool isSame(const Turn& other, const std::function<bool(long long player)>& isHere) const;
    /// A later one may have the same players. It ends later, too.
    bool endsBefore(const Turn& other) const;
    /// It has more time, or less.
    void setLeft(int seconds);

    /// The player's clue or guess. Nothing while he has said nothing.
    std::optional<std::string> said;

private:
    Phase phase_;
    double end_ = 0; // by the machine's clock, which goes on while the program sleeps; or 0
};

} // namespace spy
