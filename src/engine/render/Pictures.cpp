#include "engine/render/Pictures.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/render/PictureReader.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>
#include <sys/stat.h>
#include <unordered_map>

namespace {

struct Stamp {
    ino_t file = 0;
    off_t size = 0;
    time_t seconds = 0;
    long nanoseconds = 0;

    bool operator==(const Stamp& o) const
    {
        return file == o.file && size == o.size && seconds == o.seconds && nanoseconds == o.nanoseconds;
    }
};

Stamp stampOf(const std::string& path)
{
    struct stat about {};
    if (path.empty() || stat(path.c_str(), &about) != 0)
        return {};
#ifdef __APPLE__
    const timespec& written = about.st_mtimespec;
#else
    const timespec& written = about.st_mtim;
#endif
    return {about.st_ino, about.st_size, written.tv_sec, written.tv_nsec};
}

/// A file or sheet that somebody asked for. Those that cannot be shown are kept too, without frames, so that the log
/// mentions them only once.
struct Sheet {
    std::string name;
    Stamp table, texture;
    std::unordered_map<std::string, FramePtr> frames;
};
struct File {
    Stamp stamp;
    FramePtr frame;
    unsigned lastUse = 0;
};

std::vector<Sheet> sheets_; // sheets in the order of loading
std::map<std::string, File> files_;
std::set<std::string> missing_; // frames that the log has mentioned
unsigned uses_ = 0;

/// The file's name without its root: "a/b.png" also for "res/a/b.png" and for the full path.
std::string plainName(const std::string& path)
{
    std::vector<std::string> folders = Files::roots();
    folders.push_back(Files::writableFolder());
    folders.push_back("res");
    for (std::string& folder : folders) {
        if (!folder.empty() && folder.back() != '/')
            folder += '/';
        if (!folder.empty() && path.compare(0, folder.size(), folder) == 0)
            return path.substr(folder.size());
    }
    return path;
}

/// The sheet's name without "res/" and endings: "a/b" for "res/a/b.plist" and "a/b.pvr.ccz".
std::string sheetName(const std::string& path)
{
    const std::string name = plainName(path);
    return name.substr(0, name.find('.', name.rfind('/') + 1));
}

size_t bytesOf(const Texture& texture)
{
    return size_t(texture.width()) * texture.height() * 4;
}

Rect rectFrom(const nlohmann::json& numbers)
{
    return {numbers.at(0), numbers.at(1), numbers.at(2), numbers.at(3)};
}

FramePtr readFrame(const nlohmann::json& entry, const TexturePtr& texture, float density)
{
    Frame frame{texture, rectFrom(entry.at("area"))};
    frame.density = density;
    frame.size = {frame.area.width / density, frame.area.height / density};
    if (auto size = entry.find("size"); size != entry.end())
        frame.size = {size->at(0), size->at(1)};
    if (auto offset = entry.find("offset"); offset != entry.end())
        frame.offset = {offset->at(0), offset->at(1)};
    if (auto middle = entry.find("middle"); middle != entry.end())
        frame.middle = rectFrom(*middle);
    return std::make_shared<Frame>(std::move(frame));
}

/// Makes the texture of a file. A large PNG is read later: if it turns out to be damaged, its texture stays
/// transparent.
TexturePtr openTexture(const std::string& file, Pictures::Haste haste)
{
    constexpr int kSmall = 256 * 256; // pixels; smaller pictures, such as faces, are read at once: nobody notices
    const auto size = Image::sizeOfPng(file);
    if (size && size->first * size->second > kSmall) {
        const TexturePtr texture = Texture::awaited(size->first, size->second);
        PictureReader::read(file, texture, haste == Pictures::Haste::Ahead);
        return texture;
    }
    Image image = Image::load(file);
    return image ? std::make_shared<Texture>(std::move(image)) : nullptr;
}

void readSheet(Sheet& sheet, Pictures::Haste haste)
{
    const std::string table = sheet.name + ".json";
    const std::string text = Files::read(table).value_or("");
    try {
        const auto json = nlohmann::json::parse(text);
        const float density = json.value("density", 1.0f);
        const TexturePtr texture = openTexture(sheet.name + ".png", haste);
        if (!texture)
            return;
        for (const auto& [name, entry] : json.at("frames").items())
            sheet.frames[name] = readFrame(entry, texture, density);
    } catch (const nlohmann::json::exception& error) {
        sheet.frames.clear();
        logLine("cannot use the sheet %s: %s", table.c_str(), error.what());
    }
}

std::vector<Sheet>::iterator findSheet(const std::string& name)
{
    return std::find_if(sheets_.begin(), sheets_.end(), [&](const Sheet& sheet) { return sheet.name == name; });
}

void makeRoom()
{
    constexpr size_t kMostUnused = 32 << 20;
    std::vector<std::map<std::string, File>::iterator> unused;
    size_t bytes = 0;
    for (auto it = files_.begin(); it != files_.end(); ++it)
        if (it->second.frame && it->second.frame.use_count() == 1) {
            unused.push_back(it);
            bytes += bytesOf(*it->second.frame->texture);
        }
    std::sort(unused.begin(), unused.end(),
              [](const auto& a, const auto& b) { return a->second.lastUse < b->second.lastUse; });
    for (size_t i = 0; i < unused.size() && bytes > kMostUnused; ++i) {
        bytes -= bytesOf(*unused[i]->second.frame->texture);
        files_.erase(unused[i]);
    }
}

float densityOf(const std::string& path)
{
    const auto table = nlohmann::json::parse(Files::read(sheetName(path) + ".json").value_or(""), nullptr, false);
    return table.is_object() ? table.value("density", 1.0f) : 1;
}

FramePtr readFile(const std::string& path, Pictures::Haste haste)
{
    Frame frame;
    frame.texture = openTexture(path, haste);
    if (!frame.texture)
        return nullptr;
    frame.density = densityOf(path);
    frame.area = {0, 0, float(frame.texture->width()), float(frame.texture->height())};
    frame.size = {frame.area.width / frame.density, frame.area.height / frame.density};
    return std::make_shared<Frame>(std::move(frame));
}

void hurry(const FramePtr& frame, Pictures::Haste haste)
{
    if (frame && haste == Pictures::Haste::Now)
        PictureReader::hurry(*frame->texture);
}

FramePtr findFile(const std::string& path, Pictures::Haste haste)
{
    const std::string name = plainName(path);
    const Stamp stamp = stampOf(Files::find(path));
    auto known = files_.find(name);
    if (known == files_.end() || !(known->second.stamp == stamp)) {
        makeRoom();
        known = files_.insert_or_assign(name, File{stamp, readFile(path, haste)}).first;
    }
    known->second.lastUse = ++uses_;
    hurry(known->second.frame, haste);
    return known->second.frame;
}

} // namespace

FramePtr Pictures::find(const std::string& picture)
{
    if (picture.empty())
        return nullptr;
    return picture[0] == '#' ? frame(picture.substr(1)) : findFile(picture, Haste::Now);
}

void Pictures::readAhead(const std::string& file)
{
    findFile(file, Haste::Ahead);
}

bool Pictures::loadSheet(const std::string& path, Haste haste)
{
    const std::string name = sheetName(path);
    auto known = findSheet(name);
    if (known != sheets_.end() && !known->frames.empty()) {
        hurry(known->frames.begin()->second, haste);
        return true;
    }
    Sheet sheet{name, stampOf(Files::find(name + ".json")), stampOf(Files::find(name + ".png"))};
    if (known != sheets_.end()) {
        if (known->table == sheet.table && known->texture == sheet.texture)
            return false;
        sheets_.erase(known);
    }
    if (sheet.table == Stamp{})
        logLine("cannot use the sheet %s.json: it is missing", name.c_str());
    else
        readSheet(sheet, haste);
    sheets_.push_back(std::move(sheet));
    return !sheets_.back().frames.empty();
}

void Pictures::releaseSheet(const std::string& path)
{
    if (auto sheet = findSheet(sheetName(path)); sheet != sheets_.end())
        sheets_.erase(sheet);
}

bool Pictures::sheetLoaded(const std::string& path)
{
    auto sheet = findSheet(sheetName(path));
    return sheet != sheets_.end() && !sheet->frames.empty() && sheet->frames.begin()->second->texture->isThere();
}

FramePtr Pictures::frame(const std::string& name)
{
    for (auto sheet = sheets_.rbegin(); sheet != sheets_.rend(); ++sheet)
        if (auto found = sheet->frames.find(name); found != sheet->frames.end()) {
            hurry(found->second, Haste::Now);
            return found->second;
        }
    if (missing_.insert(name).second)
        logLine("no sheet that is loaded has the picture #%s", name.c_str());
    return nullptr;
}

bool Pictures::fileLoaded(const std::string& path)
{
    auto file = files_.find(plainName(path));
    return file != files_.end() && file->second.frame;
}

void Pictures::releaseFile(const std::string& path)
{
    files_.erase(plainName(path));
}

std::string Pictures::report()
{
    std::string lines;
    size_t total = 0;
    auto add = [&](const std::string& name, const Texture& texture) {
        total += bytesOf(texture);
        lines += name + ": " + std::to_string(texture.width()) + " x " + std::to_string(texture.height()) + ", " +
                 std::to_string(bytesOf(texture) >> 10) + " KB\n";
    };
    for (const Sheet& sheet : sheets_)
        if (!sheet.frames.empty())
            add(sheet.name, *sheet.frames.begin()->second->texture);
    for (const auto& [name, file] : files_)
        if (file.frame)
            add(name, *file.frame->texture);
    return lines + "together: " + std::to_string(total >> 10) + " KB\n";
}

void Pictures::releaseAll()
{
    sheets_.clear();
    files_.clear();
    missing_.clear();
}

void Pictures::readAgain()
{
    const auto read = [](const std::string& file, const TexturePtr& texture) {
        if (texture->isThere() && Files::exists(file))
            PictureReader::read(file, texture, false);
    };
    for (const Sheet& sheet : sheets_)
        if (!sheet.frames.empty())
            read(sheet.name + ".png", sheet.frames.begin()->second->texture);
    for (const auto& [name, file] : files_)
        if (file.frame)
            read(name, file.frame->texture);
}
