#include "app/utils/views/chat/ChatPhrases.h"

#include "app/Game.h"

const std::string& chatPhrase(const RowId& number)
{
    return Game::ownOrLudos([](const Game& game) { return game.texts.phrase; })(number);
}

std::string chatFace(const std::string& number)
{
    return "#" + Game::current().chat.faces + number + ".png";
}
