#pragma once

#include "app/product/baloot/views/race/BalootRaceGameScene.h"
#include "app/utils/views/match/MatchRecord.h"

namespace baloot {

/// Plays a game again from a MatchRecord, for developers.
class BalootGameBackScene : public BalootRaceGameScene {
public:
    explicit BalootGameBackScene(const GameEntryArgs& args);

    bool isOnline() const override { return false; }

protected:
    void begin() override;

private:
    MatchRecord record_;
};

} // namespace baloot
