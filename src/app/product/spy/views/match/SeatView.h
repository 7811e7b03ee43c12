#pragma once

#include "app/product/spy/views/match/SeatVoice.h"
#include "app/utils/models/UserData.h"
#include "engine/scene/Node.h"

#include <functional>
#include <optional>

class Label;
class Puppet;

namespace spy {

/// A seat at the table, in the place that the layout has for it. The scene calls refresh() whenever something may have
/// changed.
class SeatView : public Node, public LayoutParts {
public:
    /// `limelight`: where players speak in a voice room; null in a room where all write.
    SeatView(const GameUser& room, int seat, const Node* limelight = nullptr)
        : room_(room), seat_(seat), limelight_(limelight)
    {
    }

    std::function<void(long long playerId)> onHead;
    std::function<void(long long playerId)> onVote;

    void refresh();
    void changeLanguage();
    /// Null in a room where all write.
    SeatVoice* voice() { return voice_ ? &*voice_ : nullptr; }

    /// Who sits here, or 0.
    long long playerId() const { return shown_; }
    Vec2 getHeadPosition() const;
    /// Who sits here, with hat and collar; in a voice room, the speaker in the light.
    Node* getPerson() const;
    /// Where the middle of the slip for the player's words is on the screen.
    Vec2 placeBeside() const;
    /// Whether the seat shows no slip and no button to vote, and nobody accuses its player.
    bool isQuiet() const;
    /// Whether somebody sits here who is not out.
    bool isSuspect() const { return isDisguised_; }
    bool isOnTheRight() const { return (seat_ > getSeats(room_.hid) / 2) != UserData::isArLanguage(); }

protected:
    void onEnter() override;

private:
    void showPerson(const PlayerInfo* player);
    void showFate(const PlayerInfo* player);
    void showRole(const PlayerInfo& player) const;
    void showSlip(const PlayerInfo* player);
    void write(const std::string& text);
    void showVote(const PlayerInfo* player, Node& slip);
    void showSigns(const PlayerInfo* player);
    void showVoters();
    void disguise(bool worn);

    void show(const char* name, bool visible) const { part(name).setVisible(visible); }
    void pulse(const char* name, bool visible) const;

    const GameUser& room_;
    const int seat_;
    const Node* const limelight_;
    std::optional<SeatVoice> voice_;
    long long shown_ = 0;
    Players voters_;
    bool isDisguised_ = true;
    float hatHeight_ = 0;
    std::pair<std::string, float> written_; // the text on the slip, and how wide its window was
    Ref<Puppet> dots_;
};

} // namespace spy
