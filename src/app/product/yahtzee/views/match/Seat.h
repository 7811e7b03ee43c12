#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/ChatBubble.h"
#include "app/utils/views/match/TurnRing.h"

#include <optional>

class PetAnimation;

namespace yahtzee {

/// A player in front of the sky: name, points, pet and the time that is left. It lies in that player's half of the
/// match's header.
class Seat : public Node, public LayoutParts {
public:
    /// `board`: the layout for all that does not fit into the header.
    Seat(GameUser& room, PlayerInfo& player, Node& board);

    const Ref<PlayerInfo> player;
    std::function<void()> onTouched;
    /// Called when the player wants to act again, while the server plays for them.
    std::function<void()> onAutoPlayEnded;

    void show();
    void countTotal();
    /// Starts the clock of a turn. It begins with the seconds that were left when the server's message came, less the
    /// `passed` seconds since then.
    void startRing(double passed);
    void stopRing();
    void silence() { isSilent_ = true; }
    void showAutoPlay();

    PetAnimation* pet() const { return pet_; }
    void say(const ChatMessage& message);
    /// Shows that the seat's player has left the match.
    void showLeft();

    /// Removes the seat, and all that the layout shows of its player.
    void clear();

protected:
    void onEnter() override;

private:
    void addSkill();
    void showSkill();
    void markSkill(bool tells);
    void onSecond(int left);

    GameUser& room_;
    Node& board_;
    const bool isMine_;
    int skill_ = 0;
    PetAnimation* pet_ = nullptr;
    TurnRing* ring_ = nullptr;
    std::optional<ChatBubble> bubble_;
    bool isHalfOver_ = false;
    bool isSilent_ = false;
};

} // namespace yahtzee
