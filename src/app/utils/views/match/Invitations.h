#pragma once

#include "app/host/HostText.h"
#include "app/utils/models/BaseUser.h"

/// Asks friends of the host into a room.
class Invitations {
public:
    /// What the host's chat shows of the room, as things stand.
    struct Card {
        HostText text;
        /// Goes with an invitation, and comes back with whoever accepts it.
        json extend;
        /// For the player, when nobody could be challenged.
        std::string failure;
        /// Without one, the number of the room.
        HostText title{};
        /// Who comes while a match runs looks on, and plays in the next one.
        bool isAlwaysOpen = false;
    };

    /// Lets the player choose friends, who read the number of the table or team.
    static void invite(long long number, const Card& card, long long entryId);

    /// What is still under way ends with the scene.
    Invitations(Node& scene, const BaseUser& room, std::function<Card()> makeCard)
        : scene_(scene), room_(room), makeCard_(std::move(makeCard))
    {
    }

    /// To this room.
    void invite() const { invite(room_.room_id, makeCard_(), room_.entry_id); }
    /// The host has started the client for a battle: it tells the friends where, as long as they can come. Tries three
    /// times.
    void challenge();

private:
    static HostText titleOf(long long number, const Card& card);
    void onAnswer(const json& reply);

    Node& scene_;
    const BaseUser& room_;
    const std::function<Card()> makeCard_;
    int tries_ = 0;
};
