#include "app/product/yahtzee/views/match/Sky.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

namespace {

/// The skies are numbered otherwise than the realms' backdrops.
std::string skyOf(int backdrop)
{
    switch (backdrop) {
    case 1: return "pve2";
    case 2: return "pve1";
    default: return backdrop >= 3 && backdrop <= 5 ? "pve" + std::to_string(backdrop) : "pve1";
    }
}

} // namespace

void showSky(Node& layout, int realm)
{
    const PveRealm* row = YahtzeeConfigHelp::getPveRealmInfoById(realm);
    if (!row)
        return;
    const std::string sky = skyOf(row->bossbg);
    layout.find<Sprite>("sky")->setPicture("yahtzee_sd/common_bg/yahtzee_" + sky + "_top_bg.png");
    layout.find("scenery")->add<Puppet>("yahtzee_sd/animate/header/" + sky + ".ExportJson")->play(1);
}

} // namespace yahtzee
