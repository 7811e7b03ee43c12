#pragma once

#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Side.h"
#include "app/utils/views/lobby/LobbyPopup.h"

namespace ludo {

/// Invites friends to a room that the player has opened.
/// Reserved: the client never opens it.
class InvitePopup : public LobbyPopup {
public:
    InvitePopup(RoomKind kind, long long number, Mode mode, long long ante)
        : kind_(kind), number_(number), mode_(mode), ante_(ante)
    {
    }

protected:
    void onEnter() override;
    void onExit() override;
    void onCross() override;

private:
    void invite() const;

    const RoomKind kind_;
    const long long number_;
    const Mode mode_;
    const long long ante_;
};

} // namespace ludo
