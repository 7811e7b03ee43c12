/*
 * Loads sheets without holding up the stage: a thread reads the file while finish() asks again and
 * again, through Stage::later, whether it is done. `readings_` holds one entry per sheet, from the
 * start of reading until finish() takes the image, so several requests share one reading. The map
 * is touched only by the callers' thread, not by the readers.
 */
#include "engine/render/SheetLoader.h"

#include "engine/base/Errors.h"
#include "engine/io/Files.h"
#include "engine/render/Pictures.h"
#include "engine/scene/Stage.h"

#include <filesystem>
#include <future>
#include <map>

namespace {

using Reading = std::future<Image>;

/// Pictures on their way, by their sheets.
std::map<std::string, Reading> readings_;

Reading startReading(const std::string& sheet)
{
    // Looked up here, since the folders belong to the stage's thread.
    const std::string path = std::filesystem::absolute(Files::find(sheet + ".png"));
    return std::async(std::launch::async, [path] { return Image::load(path); });
}

void finishLater(const std::string& sheet, const std::function<void(bool)>& done);

void finish(const std::string& sheet, const std::function<void(bool)>& done)
{
    auto reading = readings_.find(sheet);
    if (reading == readings_.end() && !Pictures::sheetLoaded(sheet) && Files::exists(sheet + ".png"))
        reading = readings_.emplace(sheet, startReading(sheet)).first;
    // Reached when the sheet is loaded already, also by another request that took the shared
    // reading first, or when there is no file to read.
    if (reading == readings_.end())
        return notify(done, Pictures::loadSheet(sheet));
    if (reading->second.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return finishLater(sheet, done);
    Image picture = reading->second.get();
    readings_.erase(reading);
    notify(done, Pictures::loadSheet(sheet, std::move(picture))); // somebody in a hurry may have loaded it meanwhile
}

void finishLater(const std::string& sheet, const std::function<void(bool)>& done)
{
    // Copies both arguments, since the references are gone by the time this runs.
    Stage::get().later([=] { finish(sheet, done); });
}

} // namespace

void SheetLoader::load(const std::string& sheet, std::function<void(bool loaded)> done)
{
    finishLater(sheet, done);
}

bool SheetLoader::isReading()
{
    return !readings_.empty();
}

void SheetLoader::finishReading()
{
    for (const auto& [sheet, reading] : readings_)
        reading.wait();
}
