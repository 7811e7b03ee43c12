#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

class Puppet;

namespace ludo {

/// The magic chest, which has gold for the player from time to time.
class Chest : public LobbyPopup {
protected:
    void onEnter() override;

private:
    void build();
    void countDown();
    void land();
    void claim();
    bool goOnIfOpened();
    void askForGold();
    void setBusy(bool busy);
    void playOpening(long long gold);
    void showGold(long long amount);

    Ref<Node> rays_;
    Ref<Puppet> chest_;
    Timer clock_;
    bool isBusy_ = false; // from the tap on the chest until its gold has shown
};

} // namespace ludo
