#include "app/product/guess/views/result/Settlement.h"

#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/views/common/PlayerSlot.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace guess {

namespace {

constexpr size_t kRowsOfLayout = 6;
constexpr float kRowHeight = 128;
/// From the panel's upper edge to the first row.
constexpr float kTop = 0.14f;
constexpr float kPlaceNameWidth = 160;
constexpr float kBurstHeight = 1.0f;

} // namespace

Settlement::Settlement(const GameUser& room, const Ranking& ranking) : PopUpBaseMask(0.6f)
{
    int place = 0;
    for (const RankRow& result : ranking.rows) {
        ++place;
        if (const PlayerInfo* player = room.getPlayerInfo(result.playerId))
            rows_.push_back({place, result, player->nickname, player->getIcon(), player->sex, player->isMine()});
    }
}

void Settlement::onEnter()
{
    Node* layout = add(Layout::loadPopup("layout/guess/Layer_Guess_Settlement.csb"));
    Node* panel = layout->find("bg");
    const Size full = panel->size();
    const float firstRow = full.height * (1 - kTop);
    panel->setSize(
        {full.width, full.height - kRowHeight * float(kRowsOfLayout - std::min(rows_.size(), kRowsOfLayout))});
    LayoutFile::fit(*panel);
    float top = panel->size().height - (full.height - firstRow);
    for (const Row& row : rows_) {
        Node* shown = panel->add(makeRow(row));
        shown->setAnchor({0.5f, 0.5f});
        shown->setPosition(full.width / 2, top - kRowHeight / 2);
        top -= kRowHeight;
        if (row.isMine)
            playGuessEffect(row.result.gold > 0 ? "guess_success" : "guess_faliure");
    }
    auto* burst = panel->add(std::make_unique<Puppet>("guess_sd/animate/anim_baozhih/anim_baozhih.ExportJson"), 10);
    burst->setPosition(full.width / 2, panel->size().height * kBurstHeight);
    burst->setHandler([](Puppet& done, Puppet::Moment moment, const std::string&) {
        if (moment != Puppet::Moment::Started)
            done.remove();
    });
    burst->play(1);
    GlobalLanguageHandle(panel->find("btn_close"), "GUESS_OK", false, true);
    addClickEventListener(panel->find("btn_close"), [this] { remove(); });
}

std::unique_ptr<Node> Settlement::makeRow(const Row& row) const
{
    std::unique_ptr<Node> node = Layout::loadNode(row.isMine ? "layout/guess/Node_Guess_Settlement_Item_My.csb"
                                                             : "layout/guess/Node_Guess_Settlement_Item.csb");
    const bool hasSign = row.place <= 3;
    node->find("no_sign")->setVisible(hasSign);
    if (hasSign)
        node->find<Sprite>("no_sign")->setPicture("#guess_settlement_rank_" + std::to_string(row.place) + ".png");
    node->find<Label>("no_text")->setText(hasSign ? "" : std::to_string(row.place));
    node->find("Image_1")->setVisible(row.place == 1);
    showPlayerInSlot(*node, row.result.playerId, row.icon);
    node->find<Sprite>("img_sex")->setPicture(row.sex == 1 ? "#draw_hall_nan.png" : "#draw_hall_nv.png");
    auto* name = node->find<Label>("text_name");
    name->setFont("");
    showFitting(*name, row.name, kPlaceNameWidth);
    GlobalLoadCountryHandle(node->find<Sprite>("img_national_flag"), row.result.country);
    node->find<Label>("text_gold")->setText(std::to_string(row.result.gold));
    return node;
}

} // namespace guess
