#include "app/host/DesktopPlayer.h"

#include "app/utils/common/JsonValues.h"
#include "engine/io/FileLock.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/io/Url.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace {

constexpr const char* kLast = "openid";
constexpr const char* kEarlier = "openids";
constexpr size_t kMostNames = 10;

std::unique_ptr<FileLock> lock_;

bool take(const std::string& name)
{
    constexpr size_t kLongest = 60;
    lock_.reset();
    lock_ = std::make_unique<FileLock>("player_" + Url::encode(name.substr(0, kLongest)) + ".lock");
    return lock_->isHeld();
}

void moveToEnd(std::vector<std::string>& names, const std::string& name)
{
    names.erase(std::remove(names.begin(), names.end(), name), names.end());
    if (!name.empty())
        names.push_back(name);
}

/// Returns the names of earlier players, the latest at the end. Other windows may have added some meanwhile.
std::vector<std::string> readNames()
{
    Preferences::refresh();
    std::vector<std::string> names;
    for (const nlohmann::json& name : toList(decodedJson(Preferences::text(kEarlier))))
        moveToEnd(names, toText(name));
    moveToEnd(names, Preferences::text(kLast));
    return names;
}

} // namespace

std::string DesktopPlayer::suggest(const std::string& before)
{
    std::vector<std::string> names = readNames();
    moveToEnd(names, before);
    const auto found = std::find_if(names.rbegin(), names.rend(), take);
    if (found != names.rend())
        return *found;
    lock_.reset();
    return "";
}

void DesktopPlayer::note(const std::string& name)
{
    std::vector<std::string> names = readNames();
    moveToEnd(names, name);
    if (names.size() > kMostNames)
        names.erase(names.begin());
    Preferences::setText(kEarlier, Json::encode(names));
    Preferences::setText(kLast, name);
    Preferences::save();
    take(name);
}
