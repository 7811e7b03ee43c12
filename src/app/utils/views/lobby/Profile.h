#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json.hpp>

/// A player: how far he has come, what he has won, and what there is to do about him.
class Profile : public LobbyPopup {
public:
    using json = nlohmann::json;

    /// The player's own.
    static Profile* open(Node& over, int z = kZ);
    /// Asks the server who it is first. At a table he can be muted, and `give` lets the player choose a gift for him.
    static void openOf(Node& over, long long playerId, std::function<void()> give = nullptr,
                       std::function<void(Profile&)> opened = nullptr, int z = kZ);

    explicit Profile(json player, std::function<void()> give = nullptr)
        : player_(std::move(player)), give_(std::move(give))
    {
    }

    /// The card has popped in, and offers friendship.
    std::function<void()> onOpened;
    /// The player has asked for the friendship.
    std::function<void()> onFriendAsked;

protected:
    void onEnter() override;

private:
    void showPlayer() const;
    void showName() const;
    void showGames() const;
    void centreGames() const;
    void showFigures() const;
    std::vector<ProfileStyle::Figure> figures() const;
    void showMedals() const;
    void closeGaps() const;
    void connectButtons();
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
    const json player_;
    const std::function<void()> give_;
    std::string whyNoFriendship_;
};
