#include "app/utils/views/chat/ChatPhrases.h"

#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

const std::string& chatPhrase(const RowId& number)
{
    static const std::string none;
    switch (Platform::gameId) {
    case GAME_LUDO_ID: return LudoConfigHelp::getChatInfo(number);
    case GAME_YAHTZEE_ID: return YahtzeeConfigHelp::getChatInfo(number);
    default: return none;
    }
}
