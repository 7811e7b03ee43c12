#include "app/product/spy/views/match/SeatView.h"

#include "app/product/spy/common/Paragraph.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>

namespace spy {

namespace {

constexpr const char* kDots = "spy/animate/point/point.ExportJson";
constexpr float kDotsScale = 0.45f;

constexpr float kNameWidth = 88, kRoleWidth = 88, kAroundVote = 44;
constexpr Size kVoter{42, 50};
constexpr float kFace = 73, kVoterFace = 38;

} // namespace

// ---- The seat and its player

void SeatView::onEnter()
{
    layout_ = parent();
    hatHeight_ = part("hat").position().y;
    part("pos_id").find<Label>("ttf")->setText(std::to_string(seat_));
    const auto openProfile = [this] {
        if (shown_ && onHead)
            onHead(shown_);
    };
    addClickEventListener(&part("btn_head_bg"), openProfile, {}, 1);
    if (limelight_)
        voice_.emplace(room_, *layout_, *limelight_).onHead = openProfile;
    addClickEventListener(&part("vote"), [this] { onVote(shown_); });
    layout_->whenScreenChanges([this] {
        voters_.clear(); // lays the voters out anew: on a narrow screen they lie closer together
        showVoters();
    });
    showPerson(nullptr);
    changeLanguage();
}

void SeatView::refresh()
{
    const auto* player = static_cast<const PlayerInfo*>(room_.getPlayerBySeatId(seat_));
    const long long id = player ? player->playerId : 0;
    if (id != shown_)
        showPerson(player);
    show("ready", player && room_.room_state == 0 && player->isReady);
    showFate(player);
    showSlip(player);
    if (voice_)
        voice_->refresh(player);
    showSigns(player);
    showVoters();
}

void SeatView::showFate(const PlayerInfo* player)
{
    const bool isOut = player && player->isOut;
    const std::string ring = isOut ? "out" : player && player->isMine() ? "my" : "other";
    part<Sprite>("btn_head_bg").setPicture("#spy_game_new_" + ring + "_icon_inner_bg.png");
    part<Sprite>("head_frame").setPicture("#spy_game_new_" + ring + "_icon_bg.png");
    darkNode(&part("head_icon"), isOut);
    disguise(player && !isOut);
    show("die_icon", isOut);
    show("role_bg", isOut && player->role != Unknown);
    if (isOut)
        showRole(*player);
}

void SeatView::showPerson(const PlayerInfo* player)
{
    shown_ = player ? player->playerId : 0;
    if (voice_)
        voice_->setVolume(0);
    const bool mine = player && player->isMine();
    part<NineSlice>("name_bg").setPicture(mine ? "#spy_game_new_my_name.png" : "#spy_game_new_other_name.png");
    const std::string colors = mine ? "my" : std::to_string(seat_);
    part<Sprite>("hat").setPicture("#spy_hat_" + colors + ".png");
    part<Sprite>("collar").setPicture("#spy_collar_" + colors + ".png");
    part<Sprite>("pos_id").setPicture(mine ? "#spy_game_new_seat_my_bg.png" : "#spy_game_new_seat_bg.png");
    for (const char* name : {"btn_head_bg", "head_frame", "name_bg", "name_ttf"})
        show(name, player);
    show("sit_empty", !player);
    Node& face = part("head_icon");
    face.removeChildren();
    if (!player)
        return;
    GlobalLoadHeadHandle(&face, player->playerId, player->getIcon(), kFace);
    showFitting(part<Label>("name_ttf"), player->nickname, kNameWidth);
}

Vec2 SeatView::getHeadPosition() const
{
    const Node* inLight = voice_ ? voice_->face() : nullptr;
    return (inLight ? *inLight : part("head_icon")).toScreen({});
}

Node* SeatView::getPerson() const
{
    const Node* inLight = voice_ ? voice_->face() : nullptr;
    return inLight ? inLight->parent() : &part("person");
}

Vec2 SeatView::placeBeside() const
{
    const Node& slip = part("chat_bg");
    return middleOf(slip);
}

bool SeatView::isQuiet() const
{
    return !part("chat_bg").visible() && !part("vote").visible() && voters_.empty();
}

void SeatView::showRole(const PlayerInfo& player) const
{
    const bool isSpy = player.role == Spy;
    part<NineSlice>("role_bg").setPicture(isSpy ? "#spy_game_new_spy_bg.png" : "#spy_game_new_civilian_bg.png");
    showText(part("role_bg"), "ttf", SpyConfigHelp::getTip(isSpy ? "SPY_UNDER_COVER" : "SPY_CIVILIAN"), kRoleWidth);
    part("role_bg").find("ttf")->setColor(isSpy ? Color{255, 56, 58} : Color{255, 189, 27});
}

/// Puts hat and collar on the seat's player, or takes them off: suspects wear them until they are out.
void SeatView::disguise(bool worn)
{
    constexpr float kFall = 0.4f, kFly = 0.7f, kAbove = 60;
    if (std::exchange(isDisguised_, worn) == worn)
        return;
    Node &hat = part("hat"), &collar = part("collar");
    for (Node* cloth : {&hat, &collar}) {
        cloth->stopActions();
        cloth->setVisible(shown_);
        cloth->setOpacity(255);
    }
    hat.setRotation(0);
    hat.setPosition(collar.position().x, hatHeight_ + (worn ? kAbove : 0));
    if (worn) {
        hat.run(ease(Ease::BounceOut, moveBy(kFall, {0, -kAbove})));
        return;
    }
    const float aside = isOnTheRight() ? -1 : 1;
    hat.run(sequence(together(jumpBy(kFly, {60 * aside, -40}, 90), rotateBy(kFly, 200 * aside),
                              sequence(wait(kFly / 2), fadeOut(kFly / 2))),
                     hide()));
    collar.run(sequence(fadeOut(kFly / 2), hide()));
}

void SeatView::changeLanguage()
{
    showText(part("vote"), "ttf", SpyConfigHelp::getTip("SPY_VOTE"), part("vote").size().width - kAroundVote);
    part("voting").find<Sprite>("icon")->setPicture("#spy_voting.png");
    if (voice_)
        voice_->changeLanguage();
    refresh();
}

// ---- What the seat's player says, and who accuses them

void SeatView::showSlip(const PlayerInfo* player)
{
    const bool isWriting =
        player && !player->isOut && !player->hasDescribed && room_.phase.isFor(Phase::Describing, shown_);
    const std::string text = player ? player->description : "";
    Node& slip = part("chat_bg");
    slip.setVisible(!voice_ && (isWriting || !text.empty()));
    showVote(player, slip);
    slip.find("pen_icon")->setVisible(isWriting);
    write(text);
    show("glow", isWriting);

    Node& place = *slip.find("point_ttf");
    if (isWriting && !dots_) {
        dots_ = place.add<Puppet>(kDots);
        dots_->setScale(kDotsScale);
        dots_->play(1);
        shakeAction(&part("pen_icon"), 0.15f, 6, 0.4f);
    } else if (!isWriting) {
        KW::remove(dots_);
        part("pen_icon").stopActions();
    }
}

/// Writes a text as large as there is room for. A text that does not fit even in small letters keeps scrolling.
void SeatView::write(const std::string& text)
{
    constexpr float kRead = 2, kSecondsPerPoint = 0.03f, kLetter = 8;
    auto& window = part<ScrollView>("window");
    auto& label = *window.find<Label>("ttf");
    const Size room = window.size();
    if (written_ == std::pair(text, room.width))
        return;
    written_ = {text, room.width};
    label.setText(text);
    label.setBox(room);
    fitParagraph(label, room.height, {std::clamp(room.width / 8, 24.0f, 30.0f), 24, 22, 20});
    const float height = label.size().height;
    const auto isGood = [&] { return label.size().height == height && !label.breaksWord(); };
    for (float width = room.width; width > room.width / 2 && isGood(); width -= kLetter)
        label.setBox({width, 0}); // as narrow as possible without another line, so that the lines are about equal
    if (!isGood())
        label.setBox({std::min(label.box().width + kLetter, room.width), 0});

    const float hidden = std::max(height - room.height, 0.0f), seconds = hidden * kSecondsPerPoint;
    window.setInnerSize({room.width, room.height + hidden});
    label.setPosition(room.width / 2, (room.height + hidden) / 2);
    window.stopActions();
    window.scrollToTop();
    if (hidden > 0)
        window.run(forever(sequence(wait(kRead), call([&window, seconds] { window.scrollToBottom(seconds); }),
                                    wait(seconds + kRead), call([&window] { window.scrollToTop(0.3f); }))));
}

/// Shows the button to vote for the seat's player below the words on the slip, or in the slip's place.
void SeatView::showVote(const PlayerInfo* player, Node& slip)
{
    constexpr float kBelowWords = -74, kSlip = 104, kSlipWithVote = 162;
    Node& vote = part("vote");
    vote.setVisible(player && room_.mayVote() && room_.ballot.isCandidate(shown_) && !player->isMine());
    vote.setPosition(vote.position().x, slip.visible() ? kBelowWords : 0);
    slip.setSize({slip.size().width, vote.visible() ? kSlipWithVote : kSlip});
}

/// Shows who has yet to vote, and who has to convince the others.
void SeatView::showSigns(const PlayerInfo* player)
{
    const bool takesPart =
        room_.phase.kind == Phase::Voting && room_.isIn(room_.playerId) && room_.ballot.isFor(room_.playerId);
    pulse("voting",
          player && takesPart && !player->isOut && room_.ballot.isFor(shown_) && !room_.ballot.hasVoted(shown_));
    const bool isInLight = voice_ && voice_->face();
    pulse("icon_pk", player && player->isTied && room_.phase.kind != Phase::Voting && !isInLight);
}

void SeatView::showVoters()
{
    const auto votes = room_.ballot.votes.find(shown_);
    const Players voters = shown_ && votes != room_.ballot.votes.end() ? votes->second : Players();
    Node& row = part("vote_bg");
    row.setVisible(room_.seesVotes());
    if (std::exchange(voters_, voters) == voters)
        return;
    row.removeChildren();
    if (voters.empty())
        return;
    const float step = std::min(kVoter.width, (layout_->size().width - kVoter.width) / float(voters.size()));
    row.setSize({kVoter.width + step * float(voters.size()) - step, kVoter.height});
    float fromEdge = kVoter.width / 2;
    for (long long id : voters) {
        auto* voter = row.add<Node>();
        voter->setPosition(isOnTheRight() ? row.size().width - fromEdge : fromEdge, kVoter.height / 2);
        fromEdge += step;
        if (const BasePlayer* player = room_.getRoomPlayerInfo(id))
            GlobalLoadHeadHandle(voter, player->playerId, player->getIcon(), kVoterFace);
        voter->add<Sprite>("#spy_game_new_vote_frame.png");
    }
}

void SeatView::pulse(const char* name, bool visible) const
{
    constexpr float kBeat = 0.5f;
    Node& node = part(name);
    if (node.visible() == visible)
        return;
    node.setVisible(visible);
    node.stopActions();
    node.setScale(1);
    if (visible)
        node.run(forever(sequence(scaleTo(kBeat, 1.1f), scaleTo(kBeat, 1))));
}

} // namespace spy
