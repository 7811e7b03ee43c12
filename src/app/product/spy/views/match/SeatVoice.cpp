#include "app/product/spy/views/match/SeatVoice.h"

#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/base/Random.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace spy {

namespace {

constexpr float kSeated = 0.49f; // how large a speaker is in the chair; in the lamp's light, the size is 1
constexpr float kStep = 0.45f;   // seconds that a speaker takes from the chair into the light, or back

} // namespace

SeatVoice::SeatVoice(const GameUser& room, Node& seat, const Node& limelight)
    : LayoutParts(seat), room_(room), limelight_(limelight)
{
    seat.whenScreenChanges([this] {
        if (speaker_)
            stand();
    });
}

void SeatVoice::refresh(const PlayerInfo* player)
{
    const long long speaker = player && room_.hasFloor(player->playerId) ? player->playerId : 0;
    if (const long long before = std::exchange(speaker_, speaker); before != speaker) {
        if (speaker)
            stepForward(*player);
        else if (player && player->playerId == before && !isPast())
            stepBack();
        else
            sitDown();
    }
    const bool hasTurn =
        player && !player->isOut && room_.phase.kind == Phase::Speaking && (player->isTied || !room_.isTie());
    part("little_voice").setVisible(hasTurn && !speaker);
    part<Sprite>("little_voice")
        .setPicture(player && player->hasDescribed ? "#spy_game_voice_unturn.png" : "#spy_game_voice_turn.png");
    showVolume();
}

void SeatVoice::changeLanguage()
{
    if (!speaker_)
        return sitDown();
    figure_->find<Sprite>("voice_ttf")->setPicture("#spy_voice.png");
    stand();
}

// ---- The speaker: into the light, and back

void SeatVoice::stepForward(const PlayerInfo& player)
{
    sitDown();
    figure_ = panel().add(Layout::loadNode("layout/spy/Speaker.csb"), -1);
    dress(player);
    chair_ = layout_->add(std::make_unique<Sprite>("#spy_voice_chair.png"), -1);
    part("person").setVisible(false);
    part("voice_bg").setVisible(false);
    stand();
    if (isPast())
        return;
    Node& body = *figure_->find("body");
    body.setPosition(chairFromLight());
    body.setScale(kSeated);
    body.run(ease(Ease::SineInOut, together(moveTo(kStep, {}), scaleTo(kStep, 1))));
}

void SeatVoice::dress(const PlayerInfo& player)
{
    constexpr float kFace = 148, kNameWidth = 150;
    const bool isMine = player.isMine();
    const std::string colors = isMine ? "my" : std::to_string(player.seatId);
    figure_->find<Sprite>("coat")->setPicture("#spy_large_coat_" + colors + ".png");
    auto* hat = figure_->find<Sprite>("hat");
    hat->setPicture("#spy_large_hat_" + colors + ".png");
    hat->setVisible(!player.isOut);
    figure_->find<Sprite>("number")->setPicture(isMine ? "#spy_voice_number_my.png" : "#spy_voice_number.png");
    showText(*figure_->find("number"), "ttf", std::to_string(player.seatId));
    showFitting(*figure_->find<Label>("name_ttf"), player.nickname, kNameWidth);
    GlobalLoadHeadHandle(figure_->find("face"), player.playerId, player.getIcon(), kFace);
    time_ = figure_->find("time")->add<TurnRing>("#spy_voice_time.png", Progress::Kind::Clockwise);
    time_->setPercent(100);
    addClickEventListener(
        figure_->find("head"), [this] { onHead(); }, {}, 1);
}

/// Lets the speaker go back to the chair. The card with their name vanishes at once, to make room for the next
/// speaker's.
void SeatVoice::stepBack()
{
    figure_->find("card")->setVisible(false);
    Node& body = *figure_->find("body");
    body.stopActions();
    body.run(sequence(ease(Ease::SineInOut, together(moveTo(kStep, chairFromLight()), scaleTo(kStep, kSeated))),
                      call([this] {
                          sitDown();
                          showVolume();
                      })));
}

void SeatVoice::sitDown()
{
    constexpr float kAside = 0.6f; // how far the bars lie from the face (0) towards the `ready` sign (1)
    KW::remove(figure_);
    KW::remove(chair_);
    part("person").setVisible(true);
    part("voice_bg").setVisible(true);
    panel().setScale(1);
    const float aside = (part("ready").position().x - seat().x) * kAside;
    panel().setPosition(seat().x + aside, part("pos_id").position().y);
}

/// Puts the speaker into the light, at full size even if the seat is scaled down.
void SeatVoice::stand()
{
    constexpr float kNumberAside = 90;
    const float scale = 1 / layout_->scale();
    const Vec2 bars = figure_->toLocal(figure_->find("bars")->toScreen({}));
    panel().setScale(scale);
    panel().setPosition(layout_->toLocal(limelight_.toScreen({})) + bars * scale);
    figure_->setPosition(bars * -1);
    Node& body = *figure_->find("body");
    body.stopActions();
    body.setPosition(0, 0);
    body.setScale(1);

    const float side = chairFromLight().x < 0 ? -1 : 1;
    Node& number = *figure_->find("number");
    number.setPosition(side * kNumberAside, number.position().y);
    chair_->setPosition(seat());
    chair_->setScale(side, 1);
}

Vec2 SeatVoice::chairFromLight() const
{
    return figure_->toLocal(layout_->toScreen(seat()));
}

void SeatVoice::startTime(float seconds)
{
    if (time_ && seconds > 0)
        time_->start(seconds, std::max(seconds, float(room_.phase.seconds)));
}

// ---- How loud the player is

void SeatVoice::setVolume(int volume)
{
    volume_ = volume;
    showVolume();
}

void SeatVoice::showVolume()
{
    constexpr float kBeat = 0.12f;
    const bool isHeard = volume_ > 0;
    panel().setVisible(figure_ || (isHeard && room_.room_state == 0));
    part("voice_frame").setVisible(isHeard && (speaker_ || !figure_));
    if (speaker_) {
        figure_->find("voice_ttf")->setVisible(isHeard);
        figure_->find("silence")->setVisible(!isHeard);
        figure_->find("pen")->setVisible(room_.phase.kind == Phase::Guessing);
    }
    if (!isHeard)
        beats_.stop();
    else if (!beats_.running())
        beats_ = part("voice_frame").every(kBeat, [this] { beat(); });
}

void SeatVoice::beat()
{
    constexpr float kBeat = 0.12f, kLow = 9, kHigh = 36, kLeast = 0.5f, kGrowth = 0.14f;
    const float loudness = std::clamp(float(volume_) / 100, kLeast, 1.0f);
    for (Node* bar : part("voice_frame").children())
        bar->run(tween(kBeat, bar->size().height, kLow + (kHigh - kLow) * loudness * Random::real(0.2f, 1),
                       [](Node& bar, float height) {
                           bar.setSize({bar.size().width, height});
                       }));
    if (speaker_)
        figure_->find("ball")->run(scaleTo(kBeat, 1 + kGrowth * loudness * Random::real()));
}

} // namespace spy
