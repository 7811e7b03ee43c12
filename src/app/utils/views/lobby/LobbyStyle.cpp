#include "app/utils/views/lobby/LobbyStyle.h"

#include "app/Game.h"

const LobbyStyle& LobbyStyle::current()
{
    return Game::current().lobby;
}

std::string LobbyStyle::layout(const std::string& name)
{
    return "layout/" + current().layouts + "/" + name + ".csb";
}

const std::string& LobbyStyle::text(const std::string& key)
{
    return Game::current().text(key);
}
