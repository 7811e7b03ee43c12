#pragma once

#include "app/product/baloot/model/PlayerInfo.h"
#include "app/product/baloot/views/table/Hand.h"
#include "app/product/baloot/views/table/Trick.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/ChatBubble.h"
#include "app/utils/views/match/TurnRing.h"

#include <memory>

namespace baloot {

class Seat : public Trackable, public LayoutParts {
public:
    /// `layout` is the table's. `viewSeat` is 1 for the player, 2 on the right, 3 for the partner and 4 on the left.
    Seat(Node& layout, int viewSeat);

    const int viewSeat;
    Hand hand;
    Pile pile;
    Ref<PlayerInfo> player;

    std::function<void()> onHead;
    std::function<void()> onGift;
    /// Called in the last seconds of a turn for which startTurn() has `isWarned`.
    std::function<void()> onHurry;

    void show(PlayerInfo& player);
    /// Shows whether this seat's player has left the game.
    void showPresence();
    void clear();

    void setDealer(bool deals);
    /// Starts the clock of this seat's turn. `isWarned`: with sounds in the last seconds, and a vibration at the end.
    void startTurn(float seconds, bool isWarned);
    void endTurn();

    void say(const std::string& text);
    void showMessage(const ChatMessage& message);
    /// Hides the bid. A chat message in the bubble stays.
    void hideBid();
    /// Shows projects near the seat for a while. `lift`: see ProjectCards.
    void showProjects(const Projects& projects, float lift);

    Vec2 getHeadPosition() const;

private:
    Node& table_;
    TurnRing* ring_;
    std::unique_ptr<ChatBubble> bubble_;
    bool isChatting_ = false; // whether the bubble's last message was a chat message
    Ref<Node> face_;
    Ref<Node> projects_;
};

} // namespace baloot
