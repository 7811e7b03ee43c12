#include "app/product/yahtzee/views/result/Outcome.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/PetHead.h"
#include "app/product/yahtzee/views/match/Face.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/seats/Seats.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace yahtzee {

namespace {

/// The pet Penny, who lowers the entry fee, and so the cost of a lost match.
constexpr int kPenny = 5006;

constexpr float kFace = 74, kName = 170;
constexpr float kPetHeight = 10;
constexpr float kPetHead = 140;
constexpr float kPitch = 148, kAllItems = 520;
constexpr float kTitle = 400, kRoad = 250;
constexpr float kCheerEvery = 3;
/// The tag that the points have in guide.json.
constexpr int kPointsTag = 6019;

const char* nameOf(Outcome outcome)
{
    constexpr const char* kNames[] = {"win", "draw", "lost", "challenge"};
    return kNames[int(outcome)];
}

Award stakes(const GameUser& room, Outcome outcome, int won, int drawn)
{
    const long long ante = room.getAnte();
    return {"gold", outcome == Outcome::Win ? won * ante : outcome == Outcome::Draw ? drawn * ante : -ante};
}

std::vector<Award> awardsOfBattle(const GameUser& room, Outcome outcome)
{
    std::vector<Award> awards =
        outcome == Outcome::Win ? room.result->awards : std::vector<Award>{stakes(room, outcome, 0, 0)};
    const PlayerInfo* me = room.getMyInfo();
    if (!me || me->petId != kPenny || outcome == Outcome::Draw)
        return awards;
    for (Award& award : awards)
        if (award.item == "gold")
            award = {"gold", award.amount < 0 ? award.amount - award.amount / 20 : award.amount, kPenny, "-5%"};
    return awards;
}

/// The id of the winner. If the server has named none, whoever has given up loses. If nobody has, the points decide.
long long findWinner(const GameUser& room)
{
    const PlayerInfo *me = room.getMyInfo(), *opponent = room.getOpponent();
    if (!room.result || room.result->winnerId >= 0 || !me || !opponent)
        return room.result ? room.result->winnerId : -1;
    const bool hasLeft = me->hasLeft || app->seats->isLeaving(room);
    if (hasLeft || opponent->hasLeft)
        return (hasLeft ? opponent : me)->playerId;
    const int lead = me->sheet.total - opponent->sheet.total;
    return lead > 0 ? me->playerId : lead < 0 ? opponent->playerId : Result::kDraw;
}

/// The id of the player whose pet cheers. After a challenge, the player's own pet does, since nobody knows yet how the
/// opponent will do.
long long getWinner(const GameUser& room)
{
    if (getOutcome(room) == Outcome::Challenge)
        return room.playerId;
    return room.result ? findWinner(room) : Result::kDraw;
}

/// Whether a player has given up. Some servers do not say so, but whoever has more points than the winner has given up.
bool hasGivenUp(const GameUser& room, const PlayerInfo& player)
{
    const PlayerInfo* winner = room.getPlayerInfo(getWinner(room));
    return player.hasLeft || (winner && winner->sheet.total < player.sheet.total);
}

void showPlayer(Node& side, const GameUser& room, const PlayerInfo& player, bool isHidden, bool counts)
{
    showFitting(*side.find<Label>("label_name"), playerName(room, player), kName);
    showFace(*side.find("head"), room, player, kFace);
    auto* points = side.find<Label>("label_score_num");
    if (Node* unknown = side.find("icon_wenhao")) {
        unknown->setVisible(isHidden);
        points->setVisible(!isHidden);
    }
    points->setText(counts ? "0" : std::to_string(player.sheet.total));
    if (counts)
        numChangeEffect(points, player.sheet.total);

    Node* stand = side.find("pet_wt");
    auto* pet = stand->add<PetAnimation>(player.petId);
    pet->setPosition(stand->size().width / 2, kPetHeight);
    pet->standByAnimation();
    const long long winner = getWinner(room);
    if (winner != Result::kDraw && !isHidden)
        pet->run(forever(sequence(
            call([pet, hasWon = winner == player.playerId] { hasWon ? pet->winAnimation() : pet->loseAnimation(); }),
            wait(kCheerEvery))));
    if (hasGivenUp(room, player))
        darkNode(&side);
}

/// Takes the glow and the shine from what the match has cost the player, so that it does not look like a prize.
void showAsCost(const Node& shown)
{
    constexpr Color kQuiet{96, 116, 148};
    constexpr float kFaded = 130;
    shown.find("glow")->setVisible(false);
    shown.find("icon")->setOpacity(kFaded);
    shown.find("text_num")->setColor(kQuiet);
}

std::unique_ptr<Node> makeItem(const Award& award)
{
    auto item = Layout::loadNode("layout/yahtzee/Node_Yahtzee_Game_Reward_Item.csb");
    const bool isPet = YahtzeeConfigHelp::getCategory(award.item) == ItemCategory::Pet;
    Node* shown = item->find("node_award_" + (isPet ? "pet" : award.item));
    if (!shown)
        return item;
    shown->setVisible(true);
    shown->find<Label>("text_num")->setText(std::to_string(award.amount));
    if (award.amount < 0)
        showAsCost(*shown);
    if (isPet)
        shown->find("item_node")->add<PetHead>(award.item);
    if (award.petId > 0) {
        Node* why = item->find("pet_award_bg");
        why->setVisible(true);
        Node* place = why->find("pet_icon");
        Node* head = place->add<PetHead>(award.petId);
        head->setPosition(place->size().width / 2, place->size().height / 2);
        head->setScale(place->size().height / kPetHead);
        showText(*why, "label_pet_num", award.change);
        if (award.petId == kPenny) {
            constexpr float kEntryWidth = 114, kBeside = 12; // kBeside: keeps the pet's plate off the next prize
            why->setSize({186, 78});
            why->setPosition(kBeside, why->position().y);
            why->find("label_yajin")->setVisible(true);
            showText(*why, "label_yajin", YahtzeeConfigHelp::getTip("YA_YAJIN"), kEntryWidth);
        }
    }
    return item;
}

} // namespace

Outcome getOutcome(const GameUser& room)
{
    const long long winner = findWinner(room);
    if (room.getKind() == RoomKind::Challenge)
        return Outcome::Challenge;
    return winner == room.playerId ? Outcome::Win : winner == Result::kDraw ? Outcome::Draw : Outcome::Lost;
}

std::vector<Award> getAwards(const GameUser& room)
{
    const Outcome outcome = getOutcome(room);
    switch (room.getKind()) {
    case RoomKind::Challenge: return {};
    case RoomKind::Friends: return {stakes(room, outcome, 1, 0)};
    case RoomKind::Ranked: return awardsOfBattle(room, outcome);
    case RoomKind::Stage: {
        std::vector<Award> awards;
        const PveStage* stage = YahtzeeConfigHelp::getPveRealmInfoById(room.stage);
        if (outcome == Outcome::Win && stage)
            for (const auto& [item, count] : stage->award)
                awards.push_back({item, count});
        return awards;
    }
    default: return {stakes(room, outcome, 2, 1)};
    }
}

void showOutcome(Node& layout, const GameUser& room, bool counts)
{
    const Outcome outcome = getOutcome(room);
    for (Outcome other : {Outcome::Win, Outcome::Draw, Outcome::Lost, Outcome::Challenge})
        if (other != outcome)
            layout.find(nameOf(other))->remove();
    Node& stage = *layout.find(nameOf(outcome));
    stage.setVisible(true);
    stage.find("img_guang")->run(forever(rotateBy(4, 360)));
    if (LANGUAGE != "en") { // the layout has the curved title, which only English has
        const std::string title = std::string("title_") + nameOf(outcome);
        stage.find<Sprite>(title)->setPicture("#ya_" + title + "_word.png");
    }
    const PlayerInfo *me = room.getMyInfo(), *opponent = room.getOpponent();
    if (me)
        showPlayer(*stage.find("node_player1"), room, *me, false, counts);
    stage.find("node_player2")->setVisible(opponent);
    if (opponent)
        showPlayer(*stage.find("node_player2"), room, *opponent, outcome == Outcome::Challenge, counts);
}

bool showAwards(Node& panel, const GameUser& room)
{
    const std::vector<Award> awards = getAwards(room);
    panel.setVisible(!awards.empty());
    if (awards.empty())
        return false;
    showText(panel, "text_title", YahtzeeConfigHelp::getTip("YA_LEVEL_TROPHY"), kTitle);
    const bool hasPoints = room.getKind() == RoomKind::Stage && room.getMyInfo();
    panel.find("node_jifen")->setVisible(hasPoints);
    panel.find("node_jifen")->setTag(kPointsTag);
    if (hasPoints) {
        showText(panel, "text_road", YahtzeeConfigHelp::getTip("YA_TITLE_SAVE"), kRoad);
        showText(panel, "text_jifen", std::to_string(room.getMyInfo()->sheet.total));
    }

    const float pitch = std::min(kPitch, kAllItems / float(awards.size()));
    float x = -pitch * float(awards.size() - 1) / 2;
    for (const Award& award : awards) {
        Node* item = panel.find("items")->add(makeItem(award));
        item->setPosition(x, 0);
        item->setScale(pitch / kPitch);
        x += pitch;
    }
    return true;
}

} // namespace yahtzee
