#pragma once

#include "app/product/spy/views/result/Outcome.h"
#include "app/utils/views/common/PopUpBase.h"
#include "app/utils/views/match/ResultShare.h"

namespace spy {

/// The end of a game: who the spies were, both words, and what the game has brought the player. It closes by itself
/// before the next game, once the player has had time to read it.
class SpyGameResult : public PopUpBaseMask {
public:
    /// `untilNext` returns the seconds until the next game, or 0 while that time is not known.
    SpyGameResult(const GameUser& room, const Result& result, std::function<double()> untilNext)
        : outcome_(room, result), untilNext_(std::move(untilNext))
    {
    }

    std::function<void()> onShare;

    /// Shows who it was, as news: the spies hide below their hats until the verdict lands, and its thud lifts them.
    void unmask();
    /// Keeps the result open until goSoon() is called.
    void stay() { going_.stop(); }
    void goSoon();
    void onBack() override { remove(); }

protected:
    void onEnter() override;

private:
    void shine() const;
    void share();

    const Outcome outcome_;
    const std::function<double()> untilNext_;
    ResultShare share_{*this, {}, ResultShare::KeepPicture};
    Timer going_;
};

} // namespace spy
