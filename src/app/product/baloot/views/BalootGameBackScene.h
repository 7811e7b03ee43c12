#pragma once

#include "app/product/baloot/views/race/BalootRaceGameScene.h"

namespace baloot {

/// For developers: a game again, from a record of its messages in the preference "b". Each is [1, command, data], or
/// begins with 0 when the client has sent it. A touch on the number halts it.
class BalootGameBackScene : public BalootRaceGameScene {
public:
    explicit BalootGameBackScene(const GameEntryArgs& args);

protected:
    void begin() override;

private:
    void playNext();

    const std::vector<json> log_;
    size_t played_ = 0;
    bool paused_ = false;
    Label* progress_ = nullptr;
    Timer tick_;
};

} // namespace baloot
