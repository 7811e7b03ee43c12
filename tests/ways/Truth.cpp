#include "tests/ways/Truth.h"

#include "app/GameIds.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/views/match/MatchScene.h"
#include "server/net/GameLine.h"

#include <algorithm>

namespace ways {

std::string Truth::fault(long long givenUp) const
{
    const std::shared_ptr<server::Table> table = player_.table.lock();
    // The losers of a spy game pay at its end.
    const bool hasPaid = table && table->hasBegun() && table->terms.gameId != GAME_SPY_ID;
    const long long lost = gold_ - player_.gold - (hasPaid ? table->terms.ante : 0);
    if (!world_.errors.empty())
        return "an error: " + world_.errors.front().message;
    if (lost > givenUp)
        return "the player has lost " + std::to_string(lost) + " gold in a match that they have not given up";
    if (!table)
        return seesWait() ? "the player waits where the server has no seat for them" : "";
    if (!sees(*table))
        return table->hasBegun()
                   ? "a match plays on without the player, for " + std::to_string(table->terms.ante) + " gold"
                   : "the server keeps a seat that the player does not know of";
    return "";
}

bool Truth::sees(const server::Table& table) const
{
    const auto& players = table.players();
    const auto seat = std::find_if(players.begin(), players.end(),
                                   [this](const auto& player) { return player.id() == player_.playerId; });
    const std::shared_ptr<server::GameLine> line = seat == players.end() ? nullptr : seat->line.lock();
    if (!line || !line->isStanding() || !world_.isOpen())
        return false;
    const auto* match = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
    return match ? match->room().room_id == table.roomId && !match->network_loading : seesWait();
}

/// Whether the player sees a match that is not over, a hall's window in which they wait for others, or the notice of a
/// lost line.
bool Truth::seesWait() const
{
    const ViewBase* scene = world_.isOpen() ? AppBase::getRunningScene() : nullptr;
    if (!scene || scene->network_loading)
        return scene;
    const auto* match = dynamic_cast<const MatchScene*>(scene);
    const auto shows = [scene](const char* name) {
        const Node* part = scene->find(name);
        return part && part->visibleOnStage();
    };
    return match ? !match->room().isOver() : shows("btn_give_up") || shows("img_in_team") || shows("ttf_loading");
}

} // namespace ways
