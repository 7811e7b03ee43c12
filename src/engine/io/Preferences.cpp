#include "engine/io/Preferences.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/scene/Stage.h"

#include <map>
#include <set>

namespace {

/// Bytes that a file must have before its outdated lines are worth removing.
constexpr size_t kRoom = 256 << 10;

std::string lineOf(const std::string& key, const json& value)
{
    return Json::encode(json::object({{key, value}})) + "\n";
}

/// The values of one file. A change adds a line like {"key":value} to its end, with null for a removed value. So a
/// damaged line costs that line alone.
class Store {
public:
    explicit Store(std::string file) : file_(std::move(file)) { load(); }
    ~Store() { save(); }

    const json& get(const std::string& key) const;
    void set(const std::string& key, json value);
    void load();
    void refresh();
    void save();

private:
    std::string path() const { return Files::writableFolder() + file_; }
    std::optional<int> read();
    void tidyUp();

    std::string file_;
    std::map<std::string, json> values_;
    std::set<std::string> unsaved_;
    bool failing_ = false;
    size_t size_ = 0;
    /// The size beyond which the file is written anew, without lines that are damaged or replaced by later ones.
    size_t fullSize_ = 0;
};

const json& Store::get(const std::string& key) const
{
    static const json none;
    auto it = values_.find(key);
    return it == values_.end() ? none : it->second;
}

void Store::set(const std::string& key, json value)
{
    if (get(key) == value)
        return;
    values_[key] = std::move(value);
    unsaved_.insert(key);
    Stage::get().later(Preferences::save);
}

void Store::load()
{
    unsaved_.clear();
    values_.clear();
    size_ = 0;
    fullSize_ = kRoom;
    if (int damaged = read().value_or(0)) {
        logLine("%s: left out what is damaged, %d lines", path().c_str(), damaged);
        fullSize_ = 0;
    }
}

void Store::refresh()
{
    const std::map<std::string, json> before = values_;
    read();
    for (const std::string& key : unsaved_)
        values_[key] = before.at(key);
}

std::optional<int> Store::read()
{
    std::optional<std::string> content = Files::read(path());
    if (!content)
        return std::nullopt;
    values_.clear();
    size_ = content->size();
    int damaged = 0;
    std::string_view rest = *content;
    while (!rest.empty()) {
        std::string_view line = rest.substr(0, rest.find('\n'));
        rest.remove_prefix(std::min(rest.size(), line.size() + 1));
        std::optional<json> entries = Json::decode(line);
        if (entries && entries->is_object())
            for (const auto& [key, value] : entries->items())
                values_[key] = value;
        else if (!line.empty())
            ++damaged;
    }
    return damaged;
}

void Store::save()
{
    if (unsaved_.empty())
        return;
    // Begins with a line break, since a write that failed on the way may have left half a line.
    std::string lines = "\n";
    for (const std::string& key : unsaved_)
        lines += lineOf(key, values_[key]);
    bool saved = Files::append(path(), lines);
    if (!saved && !failing_)
        logLine("cannot write %s; the next change tries again", path().c_str());
    failing_ = !saved;
    if (!saved)
        return;
    unsaved_.clear();
    size_ += lines.size();
    if (size_ > fullSize_)
        tidyUp();
}

void Store::tidyUp()
{
    // Takes in what other clients have saved. If the file cannot be read, it must not be written over.
    if (read()) {
        std::string lines;
        for (const auto& [key, value] : values_)
            if (!value.is_null())
                lines += lineOf(key, value);
        if (Files::write(path(), lines))
            size_ = lines.size();
    }
    fullSize_ = 2 * size_ + kRoom;
}

Store& preferences()
{
    static Store store("preferences.txt");
    return store;
}

} // namespace

bool Preferences::flag(const std::string& key, bool otherwise)
{
    const json& value = preferences().get(key);
    return value.is_boolean() ? value.get<bool>() : otherwise;
}

int64_t Preferences::number(const std::string& key, int64_t otherwise)
{
    const json& value = preferences().get(key);
    return value.is_number_integer() ? value.get<int64_t>() : otherwise;
}

std::string Preferences::text(const std::string& key, const std::string& otherwise)
{
    const json& value = preferences().get(key);
    return value.is_string() ? value.get<std::string>() : otherwise;
}

void Preferences::setFlag(const std::string& key, bool value)
{
    preferences().set(key, value);
}

void Preferences::setNumber(const std::string& key, int64_t value)
{
    preferences().set(key, value);
}

void Preferences::setText(const std::string& key, const std::string& value)
{
    preferences().set(key, value);
}

void Preferences::remove(const std::string& key)
{
    preferences().set(key, nullptr);
}

void Preferences::save()
{
    preferences().save();
}

void Preferences::refresh()
{
    preferences().refresh();
}

void Preferences::load()
{
    preferences().load();
}
