#include "app/utils/network/LastWord.h"

#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <vector>

namespace {

// Seconds
constexpr double kAnswer = 3, kLongest = 30;
constexpr float kLook = 0.25f;

std::vector<std::unique_ptr<LastWord>> words_;

} // namespace

void LastWord::say(std::shared_ptr<RoomLine> line, TcpFrame word)
{
    if (!line->login())
        return line->close(); // the server knows nothing of him
    words_.push_back(std::make_unique<LastWord>(std::move(line), std::move(word)));
}

bool LastWord::isUnderWay()
{
    return !words_.empty();
}

void LastWord::forgetAll()
{
    words_.clear();
}

LastWord::LastWord(std::shared_ptr<RoomLine> line, TcpFrame word)
    : line_(std::move(line)), word_(std::move(word)), began_(Stage::get().time())
{
    line_->isAbandoned = true;
    line_->release();
    line_->onTakingPart(nullptr);
    line_->onMessage(whileAlive(
        this, [this](int command, const json&) { isHeard_ |= command != TcpFrame::Heartbeat && saidAt_ > 0; }));
    line_->onConnected(whileAlive(this, [this, login = *line_->login()] {
        isLate_ = true;
        line_->send(login.command, login.data);
        speak();
    }));
    clock_ = Stage::get().scheduler().schedule([this] { look(); }, kLook);
    if (line_->isStanding())
        speak();
    else
        line_->reconnect();
}

LastWord::~LastWord()
{
    line_->close();
}

void LastWord::speak()
{
    saidAt_ = Stage::get().time();
    line_->send(word_.command, word_.data, RoomLine::Drop, RoomLine::AtOnce);
}

/// Whatever the server says behind it, it has heard it.
void LastWord::look()
{
    const double now = Stage::get().time();
    if (isHeard_ || now - began_ > kLongest)
        return end();
    if (saidAt_ > 0 && now - saidAt_ > kAnswer) {
        saidAt_ = 0;
        line_->reconnect();
    }
}

void LastWord::end()
{
    clock_.stop();
    if (isHeard_ && isLate_)
        notify(onLate);
    const auto mine =
        std::find_if(words_.begin(), words_.end(), [this](const auto& word) { return word.get() == this; });
    Stage::get().later([word = std::shared_ptr<LastWord>(std::move(*mine))] {}); // it may be called by its own line
    words_.erase(mine);
}
