#include "app/product/yahtzee/views/match/Sky.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

namespace {

std::string skyOf(const PveStage& stage)
{
    if (stage.pveId == IcePalace)
        return "ice";
    if (stage.pveId == DragonsKeep)
        return "fire";
    switch (stage.bossbg) {
    case 1: return "pve2";
    case 2: return "pve1";
    default: return stage.bossbg >= 3 && stage.bossbg <= 5 ? "pve" + std::to_string(stage.bossbg) : "pve1";
    }
}

} // namespace

void showSky(Node& layout, int stage)
{
    const PveStage* row = YahtzeeConfigHelp::getPveRealmInfoById(stage);
    if (!row)
        return;
    const std::string sky = skyOf(*row);
    layout.find<Sprite>("sky")->setPicture("yahtzee_sd/common_bg/yahtzee_" + sky + "_top_bg.png");
    layout.find("scenery")->add<Puppet>("yahtzee_sd/animate/header/" + sky + ".ExportJson")->play(1);
}

} // namespace yahtzee
