#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>
#include <vector>

/// The profile of a player: how far they have come, and what they have won.
class Profile : public LobbyPopup {
public:
    using json = nlohmann::json;

    /// Opens the player's own profile.
    static Profile* open(Node& over, int z = kZ);
    /// Opens somebody's profile, which the web server sends. At a table, `give` lets the player choose a gift for them,
    /// and in some games mute them. Name, face and country show at once if `known` has them.
    static Profile* openOf(Node& over, long long playerId, std::function<void()> give = nullptr, int z = kZ,
                           json known = json::object());

    explicit Profile(json player, std::function<void()> give = nullptr, bool isKnown = true)
        : player_(std::move(player)), give_(std::move(give)), isKnown_(isKnown)
    {
    }

    /// Called once the profile is open and complete, unless it is that of a friend.
    std::function<void()> onOpened;
    std::function<void()> onFriendAsked;

protected:
    void onEnter() override;

private:
    void fillIn();
    void take(const json& reply);
    void offerFriendship() const;
    void showPlayer() const;
    void showName() const;
    void showGames() const;
    void centreGames() const;
    void showFigures() const;
    std::vector<ProfileStyle::Figure> figures() const;
    void showMedals() const;
    struct Section {
        const char* name;
        float room, needed;
    };
    std::vector<Section> sections() const;
    void closeGaps() const;
    void showSections() const;
    void connectButtons();
    void centreButtons() const;
    bool canMute() const;
    void showMute() const;
    void toggleMute() const;
    void befriend();
    /// From now on, the friend button tells the player this `reason`, a text key, instead of asking for friendship. ""
    /// lets it ask again.
    void refuseFriendship(const std::string& reason);
    bool isFriend() const;
    bool isMine() const;
    long long id() const;
    std::string muteKey() const;

    const ProfileStyle& style_ = LobbyStyle::current().profile;
    json player_;
    const std::function<void()> give_;
    /// Whether the profile is complete.
    bool isKnown_;
    bool hasPoppedIn_ = false;
    Ref<Node> wait_;
    Vec2 nameAt_; // where the name stands if it is short
    std::string whyNoFriendship_;
};
