#include "app/utils/views/match/MatchRecord.h"

#include "app/utils/common/Clicks.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Label.h"

namespace {

constexpr int kReceived = 1;
constexpr int kCounterZ = 1000;

} // namespace

MatchRecord::MatchRecord() : messages_(toList(decodedJson(Preferences::text("b")))) {}

void MatchRecord::play(Node& scene, BaseUser& room, const Manner& manner)
{
    room_ = &room;
    last_ = manner.last;
    counter_ = scene.add(std::make_unique<Label>("1/100", 30), kCounterZ);
    counter_->setPosition(manner.counter);
    addClickEventListener(counter_, [this] { togglePause(); });
    tick_ = scene.every(manner.secondsEach, [this] { playNext(); });
}

void MatchRecord::togglePause()
{
    paused_ = !paused_;
    room_->queue.setPaused(paused_);
}

void MatchRecord::playNext()
{
    if (paused_)
        return;
    if (played_ == messages_.size())
        return tick_.stop();
    counter_->setText(std::to_string(played_) + "/" + std::to_string(messages_.size()));
    const json& message = messages_[played_++];
    if (toInteger(message, 0) != kReceived)
        return;
    const int command = int(toInteger(message, 1));
    room_->dataDispatch(command, fieldOf(message, 2));
    if (command == last_)
        tick_.stop();
}
