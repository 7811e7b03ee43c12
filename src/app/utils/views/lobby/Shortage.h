#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

/// Tells the player that gold or diamonds are lacking, and where to get some: in the store, or for a video. The popup
/// disappears as soon as the player has more than before.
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
