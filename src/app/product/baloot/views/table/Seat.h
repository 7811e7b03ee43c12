#pragma once

#include "app/product/baloot/model/PlayerInfo.h"
#include "app/product/baloot/views/table/Hand.h"
#include "app/product/baloot/views/table/Trick.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/ChatBubble.h"
#include "app/utils/views/match/TurnRing.h"

#include <memory>

namespace baloot {

/// A seat at the table: head, name and time, what the player says, his hand and the tricks that he has won. It shows
/// what the model knows of him.
class Seat : public Trackable, public LayoutParts {
public:
    /// `layout` is that of the table, `viewSeat` 1 for who plays here, 2 to his right, 3 for his partner, 4 to his
    /// left.
    Seat(Node& layout, int viewSeat);

    const int viewSeat;
    Hand hand;
    Pile pile;
    /// Who sits here, or nothing.
    Ref<PlayerInfo> player;

    std::function<void()> onHead;
    std::function<void()> onGift;

    /// With all that he has, at once.
    void show(PlayerInfo& player);
    /// Whether he is still there.
    void showPresence();
    void clear();

    void setDealer(bool deals);
    /// Lets his time run. `isWarned`: he hears and feels that it runs out.
    void startTurn(float seconds, bool isWarned);
    void endTurn();

    void say(const std::string& text);
    void showMessage(const ChatMessage& message);
    /// What the player writes to the others stays.
    void hideBid();
    /// Lays projects beside the seat for a while. `lift`: as for ProjectCards.
    void showProjects(const Projects& projects, float lift);

    Vec2 getHeadPosition() const;

private:
    Node& table_;
    TurnRing* ring_;
    std::unique_ptr<ChatBubble> bubble_;
    bool isChatting_ = false; // in the bubble
    Ref<Node> face_;
    Ref<Node> projects_;
};

} // namespace baloot
