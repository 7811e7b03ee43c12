#pragma once

#include "app/utils/models/BaseUser.h"
#include "engine/scene/Node.h"

class Label;

/// The room of such a match. There is no server to get back in step with.
template <class Room> class RecordedRoom : public Room {
public:
    using Room::Room;

    void resync(const std::string&) override {}
};

/// For developers: a match again, as its server told it. The record is the preference "b", a JSON list of
/// [direction, command, data]. Direction 1 came from the server; what the client sent is passed over.
class MatchRecord {
public:
    struct Manner {
        /// Where the scene counts the messages. A touch on the number halts the match, and lets it go on.
        Vec2 counter;
        float secondsEach = 1;
        /// The command with which it ends, if not with the record.
        int last = 0;
    };

    MatchRecord();

    const std::vector<json>& messages() const { return messages_; }
    /// Tells them to the room one after the other, as long as the scene is there.
    void play(Node& scene, BaseUser& room, const Manner& manner);
    void togglePause();

private:
    void playNext();

    const std::vector<json> messages_;
    BaseUser* room_ = nullptr;
    Label* counter_ = nullptr;
    int last_ = 0;
    size_t played_ = 0;
    bool paused_ = false;
    Timer tick_;
};
