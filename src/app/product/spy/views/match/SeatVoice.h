#pragma once

#include "app/product/spy/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/TurnRing.h"

#include <functional>

namespace spy {

/// What a seat of a voice room shows of its player's voice. While the room waits for a game, bars beside the head move
/// with the voice. In a game, a player whose turn it is to speak or to guess leaves the chair and stands in the lamp's
/// light, in a ring that shows the time.
class SeatVoice : private LayoutParts {
public:
    /// `limelight`: the node at whose position a speaker's head appears.
    SeatVoice(const GameUser& room, Node& seat, const Node& limelight);

    std::function<void()> onHead;

    void refresh(const PlayerInfo* player);
    void changeLanguage();
    /// Sets how loudly this seat's player speaks: from 0 for silence to 100.
    void setVolume(int volume);
    void startTime(float seconds);
    /// The face of this seat's player while they stand in the light.
    const Node* face() const { return speaker_ ? figure_->find("face") : nullptr; }

private:
    void stepForward(const PlayerInfo& player);
    void dress(const PlayerInfo& player);
    void stepBack();
    void sitDown();
    void stand();
    Vec2 chairFromLight() const;
    void showVolume();
    void beat();

    bool isPast() const { return room_.isReconnection || room_.queue.isHurrying(); }
    Node& panel() const { return part("voice_progress_bg"); }
    Vec2 seat() const { return part("head_icon").position(); }

    const GameUser& room_;
    const Node& limelight_;
    long long speaker_ = 0; // the player's id while they stand in the light
    Ref<Node> figure_;
    Ref<Node> chair_;
    Ref<TurnRing> time_;
    int volume_ = 0;
    Timer beats_;
};

} // namespace spy
