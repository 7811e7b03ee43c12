#include "app/product/baloot/views/table/Seat.h"

#include "app/Platform.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/views/guide/Hints.h"
#include "app/product/baloot/views/table/ProjectCards.h"
#include "app/product/baloot/views/table/RoundFace.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/common/Vibration.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Places.h"

#include <algorithm>
#include <utility>

namespace baloot {

namespace {

constexpr float kFullTurn = 10, kFilling = 0.5f;
constexpr float kNameMargin = 20;

std::string numbered(const char* name, int viewSeat, const char* rest = "")
{
    return name + std::to_string(viewSeat) + rest;
}

/// How far each hand is moved from its place in the layout, by view seat. This brings the other players' cards closer
/// to their heads.
constexpr Vec2 kHandShifts[] = {{20, 30}, {40, 0}, {0, 20}, {-40, 0}};

/// Where a new speech bubble begins its jump, relative to its final position.
Vec2 bubbleStart(int viewSeat)
{
    constexpr Vec2 kStarts[] = {{0, -100}, {100, 0}, {0, 100}, {-100, 0}};
    return kStarts[viewSeat - 1];
}

} // namespace

Seat::Seat(Node& layout, int viewSeat)
    : LayoutParts(*layout.find(numbered("node_player_", viewSeat))),
      viewSeat(viewSeat),
      hand(*layout.find(numbered("cards_cont", viewSeat)), viewSeat == 1),
      pile(*layout.find(numbered("cards_cont", viewSeat, "_0"))),
      table_(layout)
{
    Node& cards = *layout.find(numbered("cards_cont", viewSeat));
    cards.setPosition(cards.position() + kHandShifts[viewSeat - 1]);
    Node& place = part("progress");
    const char* picture = viewSeat == 1 ? "#ballot_gh_progress_my.png" : "#ballot_gh_progress.png";
    ring_ = layout_->add(std::make_unique<TurnRing>(picture, Progress::Kind::Clockwise, kFilling), place.z());
    ring_->setPosition(place.position());
    place.remove();
    bubble_ = std::make_unique<ChatBubble>(part("side"), bubbleStart(viewSeat), viewSeat == 2);
    addClickEventListener(
        &part("head"),
        [this] {
            if (player)
                notify(onHead);
        },
        {}, 1);
    addClickEventListener(&part("sp_gift"), [this] { notify(onGift); });
    showText(part("left"), "ttf", BalootConfigHelp::getTip("LEFT"), part("left").size().width - kNameMargin);
    if (viewSeat == 4) {
        part("sp_gift").setTag(tagOf(GiftHint));
        part("head").setTag(tagOf(HeadHint));
    }
    clear();
}

void Seat::show(PlayerInfo& info)
{
    const bool isNew = player != &info;
    player = &info;
    if (isNew) {
        KW::remove(face_);
        face_ = showFaceInRing(part("head"), info);
    }
    part("bg").setVisible(true);
    showFitting(part<Label>("ttf_name"), info.nickname, part("bg").size().width - kNameMargin);
    showPresence();
    hand.show(info.hand_cards);
    pile.show(info.tricks);
}

void Seat::showPresence()
{
    const bool hasLeft = player && player->hasLeft;
    part("left").setVisible(hasLeft);
    darkNode(&part("head"), hasLeft);
    part("sp_gift").setVisible(player && !player->isMine() && !hasLeft);
}

void Seat::clear()
{
    player = nullptr;
    KW::remove(face_);
    part("bg").setVisible(false);
    showPresence();
    setDealer(false);
    endTurn();
    bubble_->hide();
    hand.show({});
    pile.show(0);
}

void Seat::setDealer(bool deals)
{
    part("sp_zhuang").setVisible(deals);
}

Vec2 Seat::getHeadPosition() const
{
    const Node& head = part("head");
    return middleOf(head);
}

void Seat::startTurn(float seconds, bool isWarned)
{
    constexpr int kWarnings = 3, kToAct = 5;
    ring_->start(
        std::clamp(seconds, 0.0f, kFullTurn), kFullTurn,
        [this, isWarned, isFirst = true](int left) mutable {
            if (isWarned && left <= kToAct && std::exchange(isFirst, false))
                notify(onHurry);
            if (isWarned && left > 0 && left <= kWarnings)
                SoundType::BALOOT_EFFECT(BalootSound::WillTimeout);
        },
        [isWarned] {
            if (!isWarned)
                return;
            vibrate();
            if (Platform::isDesktop()) // a sound instead, since a computer cannot vibrate
                SoundType::BALOOT_EFFECT(BalootSound::Timeout);
        });
}

void Seat::endTurn()
{
    ring_->clear();
}

void Seat::say(const std::string& text)
{
    constexpr float kShown = 3;
    if (text.empty())
        return;
    isChatting_ = false;
    bubble_->say(text, kShown);
}

void Seat::showMessage(const ChatMessage& message)
{
    isChatting_ = true;
    bubble_->show(message, player && player->isMine());
}

void Seat::hideBid()
{
    if (!isChatting_)
        bubble_->hide();
}

void Seat::showProjects(const Projects& projects, float lift)
{
    KW::remove(projects_);
    projects_ = table_.add(std::make_unique<ProjectCards>(projects, viewSeat, lift), 100);
}

} // namespace baloot
