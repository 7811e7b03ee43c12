#include "app/GlobalFun.h"

#include "app/Game.h"
#include "app/Globals.h"
#include "app/Platform.h"
#include "engine/render/Pictures.h"
#include "engine/render/SheetLoader.h"

namespace {

std::string sheetPath(const std::string& key, const std::string& folder)
{
    const auto& renamed = Game::current().sheets;
    const auto file = renamed.find(key);
    return (folder.empty() ? GlobalFun::screenType() : folder + "/") + (file == renamed.end() ? key : file->second) +
           ".plist";
}

} // namespace

std::string GlobalFun::screenType()
{
    return Game::current().art + "/";
}

void GlobalFun::loadAhead(const std::string& key, const std::string& folder)
{
    const std::string path = sheetPath(key, folder);
    SheetLoader::load(path.substr(0, path.rfind('.')));
}

std::string GlobalFun::load(const std::string& key, const std::string& folder)
{
    const std::string path = sheetPath(key, folder);
    Pictures::loadSheet(path);
    return path;
}

std::string GlobalFun::language_load(const std::string& key, const std::string& folder, const std::string& subfolder)
{
    if (!folder.empty())
        return load(key, folder);
    return load(key, screenType() + Game::current().name + "_language/" + LANGUAGE +
                         (subfolder.empty() ? "" : "/" + subfolder));
}

std::string GlobalFun::release(const std::string& key, const std::string& folder)
{
    const std::string path = sheetPath(key, folder);
    Pictures::releaseSheet(path);
    return path;
}

void GlobalFun::releaseImage(const std::vector<std::string>& paths)
{
    for (const std::string& path : paths)
        Pictures::releaseFile(path);
}

bool GlobalFun::isIOS()
{
    return Platform::name() == "ios";
}
