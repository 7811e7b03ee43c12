#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"
#include "app/utils/views/lobby/Face.h"

#include <nlohmann/json.hpp>

class AnteStepper;

namespace yahtzee {

/// Play with friends: answer their challenges, challenge them, or meet in a room of one's own.
class YahtzeeFriendsPlayLayer : public ModeLayer {
public:
    using json = nlohmann::json;

    /// `people`: in `player_list` the player's friends, in `challenge_list` those who have challenged the player.
    explicit YahtzeeFriendsPlayLayer(json people) : people_(std::move(people)) {}

protected:
    void onEnter() override;

private:
    void showTexts() const;
    void mirror() const;

    void addChallengers(const std::vector<json>& players);
    long long playerIdOf(const json& challenger) const;
    void addChallenger(const json& player, float x);
    void offerAnswer(Node& challenger, long long challenge);
    void accept(long long challenge) const;
    void refuse(long long challenge);

    void addFriends(const std::vector<json>& players);
    Node& addFriend(const json& player);
    static void challenge(long long playerId);

    void addRoom();
    void createRoom() const;
    void askForCode();
    void joinRoom(const std::string& code);

    const json people_;
    std::vector<WaitingFace> faces_;
    AnteStepper* stake_ = nullptr;
    Ref<Node> answer_, code_;
};

} // namespace yahtzee
