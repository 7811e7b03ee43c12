#pragma once

#include "app/product/spy/views/result/Outcome.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/match/ResultShare.h"

namespace spy {

/// The end of a game: who the spies were, both words, and what it has brought the player. It goes by itself shortly
/// before the next game, though the host may still read the picture that he shares: so that stays until the next one.
class SpyGameResult : public PopUpBaseMask {
public:
    /// `untilNext` knows the seconds until the next game, or 0.
    SpyGameResult(const GameUser& room, const Result& result, std::function<double()> untilNext)
        : outcome_(room, result), untilNext_(std::move(untilNext))
    {
    }

    /// The player shows it to his friends.
    std::function<void()> onShare;

    /// Something covers it: it does not go by itself.
    void stay() { going_.stop(); }
    /// He can read it from now on.
    void goSoon();
    void onBack() override { remove(); }

protected:
    void onEnter() override;

private:
    void shine() const;
    void share();

    const Outcome outcome_;
    const std::function<double()> untilNext_;
    ResultShare share_{*this};
    Timer going_;
};

} // namespace spy
