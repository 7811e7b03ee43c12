#include "app/GlobalFun.h"

#include "app/Game.h"
#include "app/Globals.h"

std::string GlobalFun::sheetFor(const std::string& name)
{
    const auto& own = Game::current().sheets;
    const auto replaced = own.find(name);
    std::string sheet = replaced == own.end() ? name : replaced->second;
    if (const size_t language = sheet.find('*'); language != std::string::npos)
        sheet.replace(language, 1, LANGUAGE);
    return sheet;
}
