#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/ChatBubble.h"
#include "app/utils/views/match/TurnRing.h"

#include <optional>

class PetAnimation;

namespace yahtzee {

/// A player in front of the sky: his name, his points, his pet and the time that he has left. Lies in his place of the
/// match's header.
class Seat : public Node, public LayoutParts {
public:
    /// `board`: for what does not fit into the header.
    Seat(GameUser& room, PlayerInfo& player, Node& board);

    const Ref<PlayerInfo> player;
    std::function<void()> onTouched;
    /// The own player wants to play for himself again.
    std::function<void()> onAutoPlayEnded;

    void show();
    /// The points run up to what he has now.
    void countTotal();
    /// A full turn, or what is left of it.
    /// `passed`: the seconds that it has run already.
    void startRing(double passed);
    void stopRing();
    /// The match is over: the last seconds make no noise.
    void silence() { isSilent_ = true; }
    void showAutoPlay();

    PetAnimation* pet() const { return pet_; }
    void say(const ChatMessage& message);
    /// He has left the match.
    void showLeft();

    /// Nobody sits here any more.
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
