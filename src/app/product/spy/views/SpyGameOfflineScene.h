#pragma once

#include "app/product/spy/views/SpyGameScene.h"

namespace spy {

/// A room for developers, without a server. A game has just begun, and its messages are fed in by hand:
///
///     scene.feed(spy::Word::command, {"Umbrella"});
class SpyGameOfflineScene : public SpyGameScene {
public:
    explicit SpyGameOfflineScene(const GameEntryArgs& args);

    void feed(int command, const json& data) { room().dataDispatch(command, data); }

protected:
    void onEnter() override;
    bool isOnline() const override { return false; }
};

} // namespace spy
