#include "app/utils/views/chat/ChatPhrases.h"

#include "app/Game.h"

const std::string& chatPhrase(const RowId& number)
{
    static const std::string none;
    const auto phrase = Game::current().texts.phrase;
    return phrase ? phrase(number) : none;
}
