#pragma once

#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/HallScene.h"

namespace spy {

/// The spy game's hall: a file for each kind of room, and the quick way into any of them.
class SpyHallScene : public HallScene {
public:
    explicit SpyHallScene(const GameEntryArgs& args) : HallScene("SpyHallScene", args) {}

protected:
    void onEnter() override;
    void joinRoom(long long roomId) override;

private:
    void connectButtons();
    void changeLanguage();
    void showAccount() const;

    /// By its place in the account's list of halls, from 0.
    void joinHall(size_t place);
    void startQuickly();
};

} // namespace spy
