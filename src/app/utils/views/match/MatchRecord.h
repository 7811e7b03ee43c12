#pragma once

#include "app/utils/models/BaseUser.h"
#include "engine/scene/Node.h"

class Label;

/// A room that plays a record. It cannot get back in step with a server, since there is none.
template <class Room> class RecordedRoom : public Room {
public:
    using Room::Room;

    void resync(const std::string&) override {}
};

/// Plays a recorded match again, for developers. The record is the preference "b", a JSON list of [direction, command,
/// data]. Direction 1: from the server.
class MatchRecord {
public:
    struct Manner {
        Vec2 counter;
        float secondsEach = 1;
        /// The command after which the match ends; 0 if it ends with the record.
        int last = 0;
    };

    MatchRecord();

    const std::vector<json>& messages() const { return messages_; }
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
