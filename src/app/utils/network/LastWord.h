#pragma once

#include "app/utils/network/RoomLine.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Timer.h"

#include <functional>
#include <memory>

/// What a player who has left a room still has to say to its server: else a match would begin without him, and take his
/// stake. Nobody waits for it. It keeps the line until the server has heard it, if need be over a new connection, on
/// which he logs in once more; after half a minute it gives up.
class LastWord : public Trackable {
public:
    /// From now on the line belongs to it.
    static void say(std::shared_ptr<RoomLine> line, TcpFrame word);
    /// The server has heard one only over another connection. The match may have begun by then.
    static inline std::function<void()> onLate;
    /// When the client ends, it waits a moment for these.
    static bool isUnderWay();
    /// The client has ended.
    static void forgetAll();

    LastWord(std::shared_ptr<RoomLine> line, TcpFrame word);
    ~LastWord() override;

private:
    void speak();
    void look();
    void end();

    const std::shared_ptr<RoomLine> line_;
    const TcpFrame word_;
    OwnTimer clock_;
    const double began_;
    double saidAt_ = 0;
    bool isLate_ = false;
    bool isHeard_ = false;
};
