#pragma once

#include "app/host/HostText.h"
#include "app/utils/models/BaseUser.h"

/// Invites friends in the host app into a room.
class Invitations {
public:
    /// What the host app's chat shows of the room, as it is now.
    struct Card {
        HostText text;
        /// Data that an invitation brings to the client of whoever accepts it.
        json extend;
        /// What the player reads if nobody could be challenged.
        std::string failure;
        /// The title. If it is empty, the number of the room takes its place.
        HostText title{};
        /// Whether friends can also come during a match.
        bool isAlwaysOpen = false;
    };

    /// Lets the player choose friends to invite. `number` is that of the table or team.
    static void invite(long long number, const Card& card, long long entryId);

    /// A challenge that is still under way ends with `scene`.
    Invitations(Node& scene, const BaseUser& room, std::function<Card()> makeCard)
        : scene_(scene), room_(room), makeCard_(std::move(makeCard))
    {
    }

    void invite() const { invite(room_.room_id, makeCard_(), room_.entry_id); }
    /// Challenges friends to a battle in this room, if the host app has started the client for one, and friends can
    /// still come.
    void challenge();

private:
    static HostText titleOf(long long number, const Card& card);
    void onAnswer(const json& reply);

    Node& scene_;
    const BaseUser& room_;
    const std::function<Card()> makeCard_;
    int tries_ = 0;
};
