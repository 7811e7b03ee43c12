#include "server/net/Line.h"

#include <algorithm>

namespace server {

namespace {

/// The most bytes that may wait for a client. If there are more, its line ends.
constexpr size_t kMostWaiting = 64 << 20;

} // namespace

void Line::advance(double seconds)
{
    time_ += seconds;
    isDead_ |= trouble_.linesDie;
    if (isDead_)
        return;
    if (!ended_ && !isLeft_)
        receive();
    if (!ended_)
        receiveDue();
    if (!ended_)
        sendDue();
}

void Line::receive()
{
    const std::optional<std::string> bytes = socket_.receive();
    if (!bytes) {
        isLeft_ = true;
        return;
    }
    const size_t rest = trouble_.breakAfterReceived - std::min(receivedCount_, trouble_.breakAfterReceived);
    receivedCount_ += bytes->size();
    if (!closing_ && !bytes->empty())
        coming_.push_back({std::max(time_, 2 * trouble_.eachWay) + trouble_.eachWay, bytes->substr(0, rest)});
    isLeft_ = bytes->size() >= rest;
}

void Line::receiveDue()
{
    while (!coming_.empty() && coming_.front().due <= time_) {
        received += coming_.front().bytes;
        coming_.pop_front();
    }
    ended_ = isLeft_ && coming_.empty();
}

void Line::send(std::string bytes)
{
    if (ended_ || isDead_)
        return;
    waiting_ += bytes.size();
    messages_.push_back({time_ + trouble_.late + trouble_.*late_ + trouble_.eachWay, std::move(bytes)});
}

void Line::sendDue()
{
    while (!messages_.empty() && messages_.front().due <= time_) {
        ready_ += messages_.front().bytes;
        messages_.pop_front();
    }
    sendPiece();
    const size_t waiting = waiting_ + socket_.waiting();
    ended_ |= waiting > kMostWaiting || (closing_ && waiting == 0);
}

void Line::sendPiece()
{
    const size_t rest = trouble_.breakAfterSent - std::min(sentCount_, trouble_.breakAfterSent);
    std::string piece = ready_.substr(0, std::min(trouble_.piece, rest));
    ready_.erase(0, piece.size());
    waiting_ -= piece.size();
    if (trouble_.damage - sentCount_ < piece.size())
        piece[trouble_.damage - sentCount_] ^= 0x55;
    sentCount_ += piece.size();
    socket_.send(piece);
    ended_ |= sentCount_ >= trouble_.breakAfterSent;
}

} // namespace server
