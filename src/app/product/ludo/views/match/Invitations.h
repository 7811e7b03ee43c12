#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "engine/scene/Node.h"

namespace ludo {

/// Asks friends of the host into a room.
class Invitations {
public:
    /// What is still under way ends with the scene.
    Invitations(Node& scene, const GameUser& room) : scene_(scene), room_(room) {}

    /// The player chooses whom.
    void onInviteFriendsAlert() const;
    /// The host has started the client for a battle: it tells the friends where, as long as nobody plays yet. Tries
    /// three times.
    void sendGauntlet();

private:
    void fightingPlayerCallback(const json& reply);

    Node& scene_;
    const GameUser& room_;
    int sendFightingNum_ = 0;
};

} // namespace ludo
