#pragma once

#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/HallScene.h"

namespace spy {

/// The spy game's hall: a dossier for each kind of room, and a button that leads into any of them.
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

    /// Leads into a room of one kind. `place`: the position of that kind in the account's list.
    void joinHall(size_t place);
    void startQuickly();
};

} // namespace spy
