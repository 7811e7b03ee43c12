#pragma once

#include "engine/scene/Node.h"

class BasePlayer;

/// Tells for three seconds who has given what to whom. The scene places it.
class SendGiftTipBase : public Node {
public:
    SendGiftTipBase(long long fromPlayerId, long long toPlayerId, int giftId, int giftNum);

protected:
    void onEnter() override;

private:
    void getPlayerView(long long playerId, Node& slot);

    long long fromPlayerId_;
    long long toPlayerId_;
    int giftId_;
    int giftNum_;
};
