#pragma once

#include "app/product/spy/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/models/UserData.h"
#include "engine/scene/Node.h"

#include <functional>

class Label;
class Puppet;

namespace spy {

/// A seat at the table, in the place that the layout has for it. It shows what the room knows of whoever sits there;
/// the scene has it look again whenever something may have changed.
class SeatView : public Node, public LayoutParts {
public:
    SeatView(const GameUser& room, int seat) : room_(room), seat_(seat) {}

    std::function<void(long long playerId)> onHead;
    std::function<void(long long playerId)> onVote;

    void refresh();
    /// Texts and pictures in the language that runs.
    void changeLanguage();
    /// His voice can be heard, or no longer.
    void setHeard(bool heard);
    /// He has so many seconds to speak.
    void startSpeech(float seconds);

    /// Nobody has 0.
    long long playerId() const { return shown_; }
    /// Of his face, on the screen.
    Vec2 getHeadPosition() const;
    /// The middle of where his words lie, on the screen.
    Vec2 placeBeside() const;
    /// Nothing lies there.
    bool isQuiet() const;
    /// Somebody sits here who is not out.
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
    void showVote(const PlayerInfo* player);
    void showVoters();
    void showVoice(const PlayerInfo* player);
    void disguise(bool worn);

    void show(const char* name, bool visible) const { part(name).setVisible(visible); }
    /// Draws the eye to a part while it shows.
    void pulse(const char* name, bool visible) const;

    const GameUser& room_;
    const int seat_;
    long long shown_ = 0;
    Players voters_;
    bool isHeard_ = false;
    bool isDisguised_ = true;
    float hatHeight_ = 0;
    std::pair<std::string, float> written_; // and in which width
    Ref<Puppet> dots_;
    Ref<Puppet> time_;
    ActionRun wave_;
};

} // namespace spy
