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
    const auto refuse = [&game](const char* what, const Game& other, int number) {
        throw std::logic_error("game " + game.name + " has the " + what + " of " + other.name + ", " +
                               std::to_string(number));
    };
    for (const auto& [id, other] : all()) {
        if (id == game.id)
            refuse("number", other, id);
        if (game.button.place && game.button.place == other.button.place)
            refuse("place on the login", other, game.button.place);
    }
    replace(std::move(game));
    return true;
}

void Game::replace(Game game)
{
    games()[game.id] = std::move(game);
}

void Game::readHallAhead() const
{
    Puppet::load(waiting.toy); // first, since it shows while the other pictures are read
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

void Game::changeLanguage()
{
    clientTexts.clear();
    for (const auto& [id, game] : all())
        if (game.texts.clear)
            game.texts.clear();
}

std::string Game::questionToAbandon(bool isTournament) const
{
    std::string question;
    for (const std::string& key : isTournament ? alerts.abandonTournament : alerts.abandon)
        question += text(key);
    return question;
}

const std::string& Game::title() const
{
    return button.isTextKey ? text(button.caption) : button.caption;
}

const std::string& Game::text(const std::string& key) const
{
    if (texts.get)
        if (const std::string& own = texts.get(key); !own.empty())
            return own;
    return clientTexts.get(key);
}
