#include "app/product/ludo/views/result/Podium.h"

#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/result/ResultHead.h"
#include "app/utils/common/LayoutParts.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

namespace {

constexpr int kRays = 18;
constexpr float kTurn = 6;
constexpr size_t kSteps = 4;

Action twinkle(float delay)
{
    return forever(sequence(wait(delay), fadeOut(0.5f), fadeIn(0.5f), fadeOut(0.5f)));
}

std::string layoutFor(const Result& result, bool isAtHome)
{
    if (result.isTeam)
        return isAtHome ? "PodiumTeamAtHome" : result.resultType == 1 ? "PodiumTeamWon" : "PodiumTeamLost";
    const bool isForTwo = !result.ranking.empty() && result.ranking[0].size() == 2;
    return std::string(isAtHome ? "PodiumAtHome" : "Podium") + (isForTwo ? "ForTwo" : "");
}

class Podium : public LayoutParts {
public:
    Podium(Node& place, float floor, const GameUser& room, const Result& result);

private:
    void decorate();
    void showPlayers(const std::vector<ResultRow>& players);
    void showTeams();
    void hideStep(size_t place);

    enum class Wears { Nothing, Hat, Crown };
    void showPiece(size_t place, const ResultRow& player, Mood mood, Wears wears);

    const GameUser& room_;
    const Result& result_;
    const bool won_;
    const bool isAtHome_;
};

Podium::Podium(Node& place, float floor, const GameUser& room, const Result& result)
    : room_(room), result_(result), won_(result.resultType == 1), isAtHome_(room.isOffline())
{
    constexpr float kScreen = 1280, kFloor = 730; // where the layouts end
    layout_ = place.add(LayoutFile::load("layout/ludo/" + layoutFor(result, isAtHome_)));
    layout_->setScale((kScreen - floor) / (kScreen - kFloor));
    layout_->setPosition(0, kScreen * (1 - layout_->scale()));
    decorate();
    if (result_.isTeam)
        showTeams();
    else
        showPlayers(result_.ranking.empty() ? std::vector<ResultRow>() : result_.ranking[0]);
}

void Podium::decorate()
{
    const bool isFeast = won_ || isAtHome_;
    Node& rays = part("line_bg");
    for (int i = 0; i < kRays; ++i) {
        auto* ray = rays.add<Sprite>(isFeast ? "#ludo_result_light_line.png" : "#ludo_result_pale_line.png");
        ray->setAnchor({0.5f, 0});
        ray->setRotation(360.0f / kRays * float(i));
    }
    rays.run(forever(rotateBy(kTurn, 360)));
    for (int i = 1; i <= 5; ++i) {
        part("star_anmation_" + std::to_string(i)).run(twinkle(0.2f * float(i)));
        part("light_" + std::to_string(i)).run(twinkle(0.38f * float(i)));
    }
    for (Node* paper : part("confetti").children())
        if (paper->name() == "paper")
            paper->run(forever(sequence(moveBy(2.2f, {8, -26}), moveBy(2.2f, {-8, 26}))));
    for (const char* name : {"fireworks", "confetti"})
        part(name).setVisible(isFeast);
}

void Podium::showPlayers(const std::vector<ResultRow>& players)
{
    for (size_t i = 0; i < kSteps; ++i) {
        if (i >= players.size()) {
            hideStep(i + 1);
            continue;
        }
        const bool isOwn = players[i].player_id == room_.playerId;
        const bool isLast = i + 1 == kSteps;
        const Mood mood = i == 0 || isAtHome_ ? Mood::Joy : isLast && !isOwn ? Mood::Wry : Mood::Glad;
        showPiece(i + 1, players[i], mood, i == 0 ? Wears::Crown : isAtHome_ ? Wears::Hat : Wears::Nothing);
    }
}

void Podium::hideStep(size_t place)
{
    for (const char* name : {"step_", "number_"})
        if (Node* node = layout_->find(name + std::to_string(place)))
            node->setVisible(false);
}

/// Shows both teams. The winners share one wide crown, which is part of the layout.
void Podium::showTeams()
{
    size_t place = 0;
    for (size_t team = 0; team < result_.ranking.size(); ++team)
        for (const ResultRow& player : result_.ranking[team]) {
            if (++place <= kSteps)
                showPiece(place, player, team == 0 || isAtHome_ ? Mood::Joy : Mood::Glad,
                          team > 0 && isAtHome_ ? Wears::Hat : Wears::Nothing);
            const PlayerInfo* seat = room_.getPlayerInfo(player.player_id);
            if (auto* letter = layout_->find<Label>(team == 0 ? "winners" : "losers"); letter && seat)
                letter->setText(seat->getLetter());
        }
}

void Podium::showPiece(size_t place, const ResultRow& player, Mood mood, Wears wears)
{
    Node& foot = part("figure_" + std::to_string(place));
    if (!won_ && !isAtHome_ && !result_.isTeam && player.player_id == room_.playerId) {
        auto* light = foot.add<Sprite>("#lobby_light.png");
        light->setPosition(0, 130);
        light->setScale(3);
    }
    Puppet& piece = addPiece(foot, pieceColour(room_, player.player_id), mood);
    piece.find("hat")->setVisible(wears == Wears::Hat);
    piece.find("crown")->setVisible(wears == Wears::Crown);
    if (result_.isTeam && wears == Wears::Nothing)
        piece.play("glad"); // a piece that hops would lose the shared crown
}

} // namespace

Puppet& addPiece(Node& foot, const std::string& colour, Mood mood)
{
    constexpr const char* kMoods[]{"joy", "glad", "wry"};
    const std::string feeling = kMoods[int(mood)];
    auto* piece = foot.add<Puppet>(GameAnimation::fileOf("Guest"));
    piece->setAnchor({0.5f, 0.05f});
    piece->find<Sprite>("body")->setPicture("#ludo_result_pawn_" + colour + ".png");
    piece->find<Sprite>("mood")->setPicture("#ludo_result_" + feeling + ".png");
    piece->play(feeling);
    return *piece;
}

void showPodium(Node& stage, float floor, const GameUser& room, const Result& result)
{
    Podium(stage, floor, room, result);
}

} // namespace ludo
