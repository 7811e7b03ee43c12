#include "app/Game.h"

#include "app/Platform.h"
#include "app/utils/config/ClientTexts.h"
#include "engine/layout/LayoutFile.h"
#include "engine/layout/Puppet.h"

#include <stdexcept>

namespace {

std::map<int, Game>& games()
{
    static std::map<int, Game> all;
    return all;
}

} // namespace

const Game& Game::current()
{
    const Game* running = find(Platform::gameId);
    return running ? *running : *find(GAME_LUDO_ID);
}

const Game* Game::find(int id)
{
    auto found = games().find(id);
    return found == games().end() ? nullptr : &found->second;
}

const std::map<int, Game>& Game::all()
{
    return games();
}

bool Game::add(Game game)
{
    if (const Game* other = find(game.id))
        throw std::logic_error("game " + game.name + " has the number of " + other->name + ", " +
                               std::to_string(game.id));
    replace(std::move(game));
    return true;
}

void Game::replace(Game game)
{
    games()[game.id] = std::move(game);
}

void Game::readHallAhead() const
{
    Puppet::load(waiting.toy); // who waits for the rest sees it
    if (login.findsRoom)
        readMatchAhead();
    else if (!hallLayout.empty())
        LayoutFile::readAhead(hallLayout);
}

void Game::readMatchAhead() const
{
    if (matchLayout)
        LayoutFile::readAhead(matchLayout());
}

const std::string& Game::text(const std::string& key) const
{
    if (texts.get)
        if (const std::string& own = texts.get(key); !own.empty())
            return own;
    return clientTexts.get(key);
}
