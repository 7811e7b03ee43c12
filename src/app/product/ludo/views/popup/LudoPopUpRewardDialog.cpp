#include "app/product/ludo/views/popup/LudoPopUpRewardDialog.h"

#include "app/utils/views/lobby/LobbyStyle.h"

namespace ludo {

namespace {

Prize prizeOf(long long gold, long long diamonds)
{
    if (gold > 0)
        return {Prize::picture("gold"), "Gold +" + std::to_string(gold), LobbyStyle::text("OK"), "", true};
    return {Prize::picture("gems"), "Diamond +" + std::to_string(diamonds), LobbyStyle::text("OK")};
}

} // namespace

LudoPopUpRewardDialog::LudoPopUpRewardDialog(long long gold, long long diamonds) : PrizeBox(prizeOf(gold, diamonds)) {}

} // namespace ludo
