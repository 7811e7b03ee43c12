#pragma once

#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/LobbyPopup.h"

class AnteStepper;

namespace baloot {

/// Opens a table for friends, at a stake of the player's choice, or leads to a friend's table.
class PrivateTable : public LobbyPopup {
public:
    explicit PrivateTable(UserData::HallRow hall) : hall_(std::move(hall)) {}

protected:
    void onEnter() override;
    void onCross() override;

private:
    void create();

    const UserData::HallRow hall_;
    AnteStepper* stake_ = nullptr;
};

} // namespace baloot
