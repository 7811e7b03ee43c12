#include "app/product/guess/views/result/Settlement.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/product/guess/views/result/Scraps.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/party/NextGame.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>

namespace guess {

namespace {

constexpr size_t kRowsOfLayout = 6;
constexpr int kSteps = 3;
constexpr float kPitch = 98, kRowHeight = 86;
constexpr float kTop = 22, kBeside = 20;
constexpr float kBesideName = 362;
constexpr float kFace = 72;
constexpr Color kLoss{216, 52, 74};
/// Seconds in which the rays go round once, and in which the glow fades or comes back.
constexpr float kTurn = 60, kPulse = 0.9f;

} // namespace

Settlement::Settlement(const GameUser& room, const Ranking& ranking, std::function<double()> untilNext)
    : PopUpBaseMask(0.6f), room_(room), untilNext_(std::move(untilNext))
{
    int place = 0;
    for (const RankRow& result : ranking.rows) {
        ++place;
        if (const PlayerInfo* player = room.getPlayerInfo(result.playerId))
            rows_.push_back({place, room.knowsPoints() ? std::to_string(player->sum_score) : "", result,
                             player->nickname, player->getIcon(), player->sex, player->isMine()});
    }
}

void Settlement::onEnter()
{
    Node* layout = add(Layout::loadLayer("layout/guess/Layer_Guess_Settlement.csb"));
    Node* page = layout->find("bg");
    const float missing = kPitch * float(kRowsOfLayout - std::min(rows_.size(), kRowsOfLayout));
    page->setSize({page->size().width, page->size().height - missing});
    Node& stage = *layout->find("stage");
    stage.setPosition(stage.position().x, -missing / 2);
    float top = page->size().height - kTop;
    for (const Row& row : rows_) {
        Node* shown = page->add(makeRow(row, page->size().width - 2 * kBeside));
        shown->setPosition(kBeside, top - kRowHeight);
        shown->whenScreenChanges([page, shown] { shown->setSize({page->size().width - 2 * kBeside, kRowHeight}); });
        top -= kPitch;
        if (row.isMine)
            playGuessEffect(row.result.gold > 0 ? "guess_success" : "guess_faliure");
    }
    showWinners(*layout->find("podium"));
    layout->find("rays")->run(forever(rotateBy(kTurn, 360)));
    page->find("glow")->run(forever(sequence(fadeTo(kPulse, 110), fadeTo(kPulse, 255))));
    tellNextGame(
        *page->find<Label>("text_next"),
        [this] {
            hasEnded_ |= !room_.room_state;
            return GuessConfigHelp::getTip(hasEnded_ && room_.room_state ? "GUESS_START_GAME" : "GUESS_NEXT_GAME");
        },
        untilNext_);
    closeBeforeNextGame(*this, untilNext_, [this] { remove(); });
    showText(*page, "btn_close", GuessConfigHelp::getTip("GUESS_OK"));
    addClickEventListener(page->find("btn_close"), [this] { remove(); });
}

/// Leaves out winners whom the room no longer knows.
void Settlement::showWinners(Node& place)
{
    auto* podium = place.add<Puppet>("guess_sd/animate/podium/podium.ExportJson");
    for (int number = 1; number <= kSteps; ++number) {
        Node* step = podium->find("step_" + std::to_string(number));
        const auto winner =
            std::find_if(rows_.begin(), rows_.end(), [=](const Row& row) { return row.place == number; });
        step->setVisible(winner != rows_.end());
        if (step->visible())
            GlobalLoadHeadHandle(step->find("head_node"), winner->result.playerId, winner->icon, kFace);
        if (UserData::isArLanguage())
            step->setPosition(-step->position().x, 0);
    }
    podium->setHandler([](Puppet& podium, Puppet::Moment moment, const std::string& movement) {
        if (moment == Puppet::Moment::Completed && movement == "rise")
            podium.play("stand");
    });
    podium->play("rise");
    throwScraps(place);
}

std::unique_ptr<Node> Settlement::makeRow(const Row& row, float width) const
{
    std::unique_ptr<Node> node = Layout::loadNode(row.isMine ? "layout/guess/Node_Guess_Settlement_Item_My.csb"
                                                             : "layout/guess/Node_Guess_Settlement_Item.csb");
    node->setSize({width, kRowHeight});
    const bool hasStep = row.place <= kSteps;
    const std::string place = std::to_string(row.place);
    node->find("no_sign")->setVisible(hasStep);
    if (hasStep) {
        node->find<Sprite>("no_sign")->setPicture("#guess_settlement_rank_" + place + ".png");
        node->find<Sprite>("ring")->setPicture("#guess_podium_ring_" + place + ".png");
    }
    node->find<Label>("no_text")->setText(hasStep ? "" : place);
    node->find("Image_1")->setVisible(row.place == 1);
    GlobalLoadHeadHandle(node->find("head_node"), row.result.playerId, row.icon, kFace);
    node->find<Sprite>("img_sex")->setPicture(row.sex == 1 ? "#draw_hall_nan.png" : "#draw_hall_nv.png");
    auto* name = node->find<Label>("text_name");
    name->setFont("");
    showFitting(*name, row.name, width - kBesideName);
    GlobalLoadCountryHandle(node->find<Sprite>("img_national_flag"), row.result.country);
    node->find("score_bg")->setVisible(!row.points.empty());
    node->find<Label>("text_score")->setText(row.points);
    auto* gold = node->find<Label>("text_gold");
    gold->setText(std::to_string(row.result.gold));
    if (row.result.gold < 0)
        gold->setColor(kLoss);
    return node;
}

} // namespace guess
