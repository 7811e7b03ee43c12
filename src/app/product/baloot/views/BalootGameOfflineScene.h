#pragma once

#include "app/product/baloot/views/BalootGameScene.h"

namespace baloot {

/// For developers: a table without a server, to feed by hand and to try the menus at. It stands at the room that the
/// caller has made, and answers what the player chooses there.
class BalootGameOfflineScene : public BalootGameScene {
public:
    explicit BalootGameOfflineScene(const GameEntryArgs& args) : BalootGameScene(args, "BalootGameOfflineScene") {}

    /// As if the server had said it.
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
