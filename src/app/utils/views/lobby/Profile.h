#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>
#include <vector>

/// A player: how far he has come, what he has won, and what there is to do about him.
class Profile : public LobbyPopup {
public:
    using json = nlohmann::json;

    /// The player's own.
    static Profile* open(Node& over, int z = kZ);
    /// Somebody else's, which waits for the server to tell about them. At a table, where `give` lets the player choose
    /// a gift for them, they can be muted. Name, face and country show at once where `known` has them.
    static Profile* openOf(Node& over, long long playerId, std::function<void()> give = nullptr, int z = kZ,
                           json known = json::object());

    explicit Profile(json player, std::function<void()> give = nullptr, bool isKnown = true)
        : player_(std::move(player)), give_(std::move(give)), isKnown_(isKnown)
    {
    }

    /// The card offers friendship.
    std::function<void()> onOpened;
    /// The player has asked for the friendship.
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
    /// For the reason that a text names; without one he can be asked.
    void refuseFriendship(const std::string& reason);
    bool isFriend() const;
    bool isMine() const;
    long long id() const;
    std::string muteKey() const;

    const ProfileStyle& style_ = LobbyStyle::current().profile;
    json player_;
    const std::function<void()> give_;
    /// The server has told about him.
    bool isKnown_;
    bool hasPoppedIn_ = false;
    Ref<Node> wait_;
    Vec2 nameAt_; // of a short one
    std::string whyNoFriendship_;
};
