#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

/// Tells the player that he has too little gold or too few diamonds, and where to get some: in the store, or for a
/// video. It goes as soon as he has more than before, so he is back at what he wanted.
class Shortage : public LobbyPopup {
public:
    enum What { Gold, Diamonds };
    static Shortage* open(Node& over, What what = Gold, int z = kZ)
    {
        return over.add(std::make_unique<Shortage>(what), z);
    }

    explicit Shortage(What what) : what_(what) {}

protected:
    void onEnter() override;

private:
    bool offersVideo() const;
    long long balance() const;
    void goOnceRicher();
    void openStore();

    const What what_;
    const ShortageStyle& style_ = LobbyStyle::current().shortage;
};
