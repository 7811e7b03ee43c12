#include "tests/robot/Games.h"

#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/product/baloot/model/Questions.h"
#include "app/product/baloot/views/table/CardNode.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/views/match/CardsNode.h"
#include "app/product/yahtzee/model/Questions.h"
#include "app/utils/models/PartyMessages.h"

#include "server/tables/GuessTable.h"

#include <algorithm>

namespace robot {

namespace {

bool isCalled(const Node& button, const std::vector<const char*>& names)
{
    return std::any_of(names.begin(), names.end(), [&](const char* name) { return button.name().rfind(name, 0) == 0; });
}

const PlayedGame kGames[] = {
    {GAME_LUDO_ID,
     ludo::AskGift::command,
     {"scrollview", "btn_play", "btn_start"},
     [](const Node& button) {
         return isCalled(button, {"btn_shaizi_bg"}) || dynamic_cast<const ludo::CardsNode*>(button.parent());
     },
     nullptr,
     12},
    {GAME_YAHTZEE_ID,
     yahtzee::AskGift::command,
     {"center_play_cw_ListView", "btn_match", "btn_start", "btn_play", "btn_center_add", "btn_enter"},
     [](const Node& button) {
         return isCalled(button, {"btn_roll", "btn_play", "icon_box", "score_"});
     }},
    {GAME_BALOOT_ID,
     baloot::AskGift::command,
     {"ck_", "btn_create"},
     [](const Node& button) {
         const auto* card = dynamic_cast<const baloot::CardNode*>(&button);
         return card ? card->isLit() : isCalled(button, {"item_", "btn_pass"});
     }},
    {GAME_GUESS_ID,
     party::AskGift::command,
     {},
     [](const Node& button) {
         return isCalled(button, {"ci_bg", "draw_bg", "img_word_bg"}) ||
                (button.parent() && isCalled(*button.parent(), {"input_bg"}));
     },
     [](server::Table& table, long long playerId) {
         auto* drawing = dynamic_cast<server::GuessTable*>(&table); // null while the player still sits in another game
         return drawing ? drawing->wordFor(playerId) : std::string();
     }},
    {GAME_SPY_ID,
     party::AskGift::command,
     {"btn_begin", "character_room", "voice_room"},
     [](const Node& button) {
         return isCalled(button, {"vote", "btn_descript", "btn_over", "btn_noGuess"});
     }},
};

} // namespace

const PlayedGame& PlayedGame::current()
{
    const auto found = std::find_if(std::begin(kGames), std::end(kGames),
                                    [](const PlayedGame& game) { return game.id == Platform::gameId; });
    return found == std::end(kGames) ? kGames[0] : *found;
}

bool PlayedGame::leadsOn(const Node& button) const
{
    return isCalled(button, ways) || (button.parent() && isCalled(*button.parent(), ways));
}

} // namespace robot
