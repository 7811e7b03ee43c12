#include "app/utils/views/chat/ChatPhrases.h"

#include "app/Game.h"

const std::string& chatPhrase(const RowId& number)
{
    const auto phrase = Game::current().texts.phrase;
    return phrase ? phrase(number) : Game::find(GAME_LUDO_ID)->texts.phrase(number);
}

std::string chatFace(const std::string& number)
{
    return "#" + Game::current().chat.faces + number + ".png";
}
