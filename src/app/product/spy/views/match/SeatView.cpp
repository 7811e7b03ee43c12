#include "app/product/spy/views/match/SeatView.h"

#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"

namespace spy {

namespace {

constexpr const char* kDots = "spy/animate/point/point.ExportJson";
constexpr const char* kTime = "spy/animate/jindutiao/jindutiao.skel";
constexpr float kTimeWritten = 20; // seconds, in the animation
constexpr float kDotsScale = 0.5f;

constexpr Color kOutColor{128, 128, 128};
constexpr float kNameWidth = 96, kRoleWidth = 96, kVoteWidth = 150;
/// The room for what somebody has said: all of his slip, or what is left above the button that accuses him.
struct Room {
    float middle;
    float height;
};
constexpr Room kSlip{57, 88}, kAboveButton{68, 58};

constexpr Size kVoter{42, 50};
constexpr float kFace = 84, kVoterFace = 38;

/// As large as there is room for. What does not fit then is cut.
void write(Label& label, const std::string& text, const Room& room)
{
    const float width = label.box().width;
    label.setText(text);
    label.setPosition(label.position().x, room.middle);
    for (float size : {25.0f, 22.0f, 19.0f}) {
        label.setTextSize(size);
        label.setBox({width, 0});
        if (label.size().height <= room.height)
            return;
    }
    label.setBox({width, room.height});
}

} // namespace

// ---- Who sits here

void SeatView::onEnter()
{
    layout_ = parent();
    part("pos_id").find<Label>("ttf")->setText(std::to_string(seat_));
    addClickEventListener(
        &part("btn_head_bg"),
        [this] {
            if (shown_ && onHead)
                onHead(shown_);
        },
        {}, 1);
    addClickEventListener(&part("vote"), [this] { onVote(shown_); });
    showPerson(nullptr);
    changeLanguage();
}

void SeatView::refresh()
{
    const auto* player = static_cast<const PlayerInfo*>(room_.getPlayerBySeatId(seat_));
    const long long id = player ? player->playerId : 0;
    if (id != shown_)
        showPerson(player);
    const bool isOut = player && player->isOut;
    show("ready", player && room_.room_state == 0 && player->isReady);
    show("die_icon", isOut);
    show("role_bg", isOut && player->role != Unknown);
    if (isOut)
        showRole(*player);
    setColors(isOut);
    showSlip(player);
    showVote(player);
    showVoters();
    showVoice(player);
}

void SeatView::showPerson(const PlayerInfo* player)
{
    shown_ = player ? player->playerId : 0;
    isHeard_ = false;
    KW::remove(time_);
    const bool mine = player && player->isMine();
    const std::string who = mine ? "my" : "other";
    part<Sprite>("btn_head_bg").setPicture("#spy_game_new_" + who + "_icon_inner_bg.png");
    part<Sprite>("head_frame").setPicture("#spy_game_new_" + who + "_icon_bg.png");
    part<NineSlice>("name_bg").setPicture("#spy_game_new_" + who + "_name.png");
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
    return part("head_icon").toScreen({});
}

void SeatView::showRole(const PlayerInfo& player) const
{
    const bool isSpy = player.role == Spy;
    part<NineSlice>("role_bg").setPicture(isSpy ? "#spy_game_new_spy_bg.png" : "#spy_game_new_civilian_bg.png");
    showText(part("role_bg"), "ttf", SpyConfigHelp::getTip(isSpy ? "SPY_UNDER_COVER" : "SPY_CIVILIAN"), kRoleWidth);
    part("role_bg").find("ttf")->setColor(isSpy ? Color{255, 56, 58} : Color{255, 189, 27});
}

void SeatView::setColors(bool out) const
{
    for (const char* name : {"btn_head_bg", "head_frame", "name_bg", "pos_id"})
        part(name).setColor(out ? kOutColor : Color::white());
    for (Node* mask : part("head_icon").children())
        for (Node* face : mask->children())
            face->setColor(out ? kOutColor : Color::white());
}

void SeatView::changeLanguage()
{
    showText(part("vote"), "ttf", SpyConfigHelp::getTip("SPY_VOTE"), kVoteWidth);
    part("voting").find<Sprite>("icon")->setPicture("#spy_voting.png");
    part("voice_progress_bg").find<Sprite>("voice_ttf")->setPicture("#spy_voice.png");
    refresh();
}

// ---- What he says and who accuses him

void SeatView::showSlip(const PlayerInfo* player)
{
    const bool isDescribing =
        player && !player->isOut && !room_.isVoiceRoom() && room_.phase.isFor(Phase::Describing, shown_);
    const bool isWriting =
        player && !player->hasDescribed && (isDescribing || room_.phase.isFor(Phase::Guessing, shown_));
    const std::string text = player ? player->description : "";
    const bool isAccusable = player && room_.mayVote() && room_.ballot.isCandidate(shown_) && !player->isMine();
    Node& slip = part("chat_bg");
    slip.setVisible(isWriting || !text.empty());
    slip.find("glow")->setVisible(isWriting || isAccusable);
    slip.find("pen_icon")->setVisible(isWriting);
    write(*slip.find<Label>("ttf"), text, isAccusable ? kAboveButton : kSlip);
    part("vote").find("ballot")->setVisible(!text.empty()); // it hangs from the slip

    Node& place = *slip.find("point_ttf");
    if (isWriting && !dots_) {
        dots_ = place.add<Puppet>(kDots);
        dots_->setScale(kDotsScale);
        dots_->play(1);
    } else if (!isWriting) {
        KW::remove(dots_);
    }
}

void SeatView::showVote(const PlayerInfo* player)
{
    const bool takesPart =
        room_.phase.kind == Phase::Voting && room_.isIn(room_.playerId) && room_.ballot.isFor(room_.playerId);
    show("vote", player && room_.mayVote() && room_.ballot.isCandidate(shown_) && !player->isMine());
    pulse("voting",
          player && takesPart && !player->isOut && room_.ballot.isFor(shown_) && !room_.ballot.hasVoted(shown_));
    pulse("icon_pk", player && player->isTied && room_.phase.kind != Phase::Voting);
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
    row.setSize({kVoter.width * float(voters.size()), kVoter.height});
    float fromEdge = kVoter.width / 2;
    for (long long id : voters) {
        auto* voter = row.add<Node>();
        voter->setPosition(isOnTheRight() ? row.size().width - fromEdge : fromEdge, kVoter.height / 2);
        fromEdge += kVoter.width;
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

// ---- His voice

void SeatView::setHeard(bool heard)
{
    if (std::exchange(isHeard_, heard) != heard)
        showVoice(room_.getPlayerInfo(shown_));
}

void SeatView::startSpeech(float seconds)
{
    KW::remove(time_);
    Node& panel = part("voice_progress_bg");
    time_ = panel.add(std::make_unique<Puppet>(kTime), 100);
    time_->setPosition(panel.size().width / 2, 20);
    time_->setScale(std::min(1.0f, (panel.size().width - 16) / time_->size().width));
    time_->setSpeed(seconds > 0 ? kTimeWritten / seconds : 1);
    time_->play("tiao");
}

void SeatView::showVoice(const PlayerInfo* player)
{
    const bool isSpeaking = player && room_.phase.isFor(Phase::Speaking, shown_);
    const bool isOff = !player || player->isOut;
    show("voice_progress_bg", !isOff && (isSpeaking || (isHeard_ && room_.room_state == 0)));
    if (!isSpeaking)
        KW::remove(time_);

    const bool hasTurn = player && room_.phase.kind == Phase::Speaking && (player->isTied || !room_.isTie());
    show("little_voice", !isOff && hasTurn);
    part<Sprite>("little_voice")
        .setPicture(player && player->hasDescribed ? "#spy_game_voice_unturn.png" : "#spy_game_voice_turn.png");

    Node& panel = part("voice_progress_bg");
    panel.find<Sprite>("voice_icon")
        ->setPicture(isHeard_ ? "#spy_game_voice_touch.png" : "#spy_game_voice_no_touch.png");
    auto* wave = panel.find<Sprite>("voice_frame");
    wave->setVisible(isHeard_);
    panel.find("voice_ttf")->setVisible(isHeard_);
    if (isHeard_ && !wave_.running())
        wave_ = wave->run(forever(
            showFrames({"#spy_game_voice_icon1.png", "#spy_game_voice_icon2.png", "#spy_game_voice_icon3.png"}, 0.3f)));
    else if (!isHeard_)
        wave_.stop();
}

} // namespace spy
