#include "app/utils/views/chat/ChatSheet.h"

#include <algorithm>

namespace {

/// The greatest height of the sheet. Any higher, the figures on its edge would cover the players.
constexpr float kHighest = 850;
/// Space above the messages, and how far they reach down into the empty strip above the faces that the player can send.
constexpr float kAboveLines = 14, kBelowLines = 10;
constexpr float kGrows = 0.25f; // seconds in which the sheet changes its height

} // namespace

ChatSheet::ChatSheet(Node& foot)
    : foot_(foot),
      quick_(*foot.find("quick")),
      phrases_(*foot.find("shop_bg")),
      said_(*foot.find("said")),
      list_(*said_.find<ScrollView>("list")),
      usual_(quick_.size().height),
      highest_(phrases_.size().height),
      firstRow_(*foot.find("row_1")),
      secondRow_(*foot.find("row_2"))
{
    foot.find("halo")->run(forever(sequence(fadeTo(0.8f, 110), fadeTo(0.8f, 230))));
    greet();
}

void ChatSheet::open()
{
    isOpen_ = true;
    show(wanted());
}

void ChatSheet::showLines(float height, bool hasNew)
{
    const float above = std::max(0.0f, lines_ - list_.size().height);
    if (const bool wasEmpty = std::exchange(lines_, height) == 0; wasEmpty != (height == 0))
        greet();
    grow();
    if (const float hidden = height - list_.size().height; hasNew && hidden > 0) {
        list_.scrollTo({0, 100 * above / hidden});
        if (wanted().all == kHighest)
            list_.scrollToBottom(kGrows);
    }
}

void ChatSheet::showPhrases(bool all)
{
    foot_.find("bg_chat")->setVisible(!all);
    phrases_.setVisible(all);
    said_.setVisible(!all);
    grow();
}

void ChatSheet::placePhrases()
{
    firstRow_.place();
    secondRow_.place();
}

void ChatSheet::setGossips(Puppet& gossips)
{
    gossips_ = &gossips;
    greet();
}

void ChatSheet::greet()
{
    const bool isFirst = lines_ == 0;
    for (const char* part : {"halo", "first"})
        foot_.find(part)->setVisible(isFirst);
    if (gossips_)
        gossips_->play(isFirst ? "hello" : "1", Puppet::Loop::Forever);
}

ChatSheet::Edges ChatSheet::wanted() const
{
    if (phrases_.visible())
        return {highest_, highest_};
    if (lines_ == 0)
        return {usual_, usual_};
    const float quick = usual_ - (firstRow_.node.position().y - secondRow_.node.position().y);
    return {quick, std::min(quick + lines_ + kAboveLines - kBelowLines, kHighest)};
}

void ChatSheet::grow()
{
    const Edges from = edges_, to = wanted();
    growing_.stop();
    if (!isOpen_ || (from.quick == to.quick && from.all == to.all))
        return;
    growing_ =
        foot_.run(ease(Ease::SineOut, tween(kGrows, 0, 1, [=](Node&, float way) {
                           show({from.quick + (to.quick - from.quick) * way, from.all + (to.all - from.all) * way});
                       })));
}

void ChatSheet::show(Edges edges)
{
    edges_ = edges;
    const float width = foot_.size().width;
    secondRow_.node.setVisible(lines_ == 0);
    quick_.setSize({width, edges.quick});
    phrases_.setSize({width, edges.quick});
    said_.setSize({width, std::max(0.0f, edges.all - edges.quick - kAboveLines + kBelowLines)});
    said_.setPosition(said_.position().x, edges.quick - kBelowLines);
    foot_.setSize({width, edges.all});
}
