#pragma once

#include "app/product/baloot/views/BalootGameScene.h"

namespace baloot {

/// A table without a server, where developers try the menus and feed in messages by hand. The caller has to make the
/// room first. The scene itself answers the player's choices, in place of the server.
class BalootGameOfflineScene : public BalootGameScene {
public:
    explicit BalootGameOfflineScene(const GameEntryArgs& args) : BalootGameScene(args, "BalootGameOfflineScene") {}

    template <class Message> void feed(const Message& message)
    {
        room().dataDispatch(Message::command, Entries::write(message));
    }

protected:
    void begin() override;
    void onAsked(int command, const json& data) override;
    void leaveTable(Wish) override { enterHall(); }
};

} // namespace baloot
