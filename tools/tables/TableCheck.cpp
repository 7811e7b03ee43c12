#include "TableCheck.h"

#include "SourceTexts.h"
#include "app/Globals.h"
#include "app/utils/config/ContentTable.h"
#include "engine/io/Files.h"

#include <filesystem>
#include <regex>

namespace fs = std::filesystem;

namespace {

// No part of the client reads the words to draw. A game server does.
struct WordToDraw {
    std::string hint = field("hint").rowOf("hints/*");
};
const ContentTable<WordToDraw> wordsToDraw("guess", "words");

std::vector<fs::path> sorted(const fs::path& folder)
{
    std::vector<fs::path> files(fs::directory_iterator(folder), {});
    std::sort(files.begin(), files.end());
    return files;
}

/// "@NAME@", "|value|" and the directives of printf.
std::multiset<std::string> placeholders(const std::string& text)
{
    static const std::regex placeholder(R"(@\w+@|\|\w+\||%(\d+\$)?\d*(\.\d+)?[sdif])");
    const std::sregex_token_iterator begin(text.begin(), text.end(), placeholder), end;
    return {begin, end};
}

/// Names and kinds of a row's fields.
std::map<std::string, std::string> shape(const nlohmann::ordered_json& row)
{
    std::map<std::string, std::string> shape;
    for (const auto& [name, value] : row.items())
        shape[name] = value.type_name();
    return shape;
}

} // namespace

TableCheck::TableCheck(const std::string& res, const std::string& src)
{
    for (const fs::path& folder : sorted(res + "/config")) {
        if (!fs::is_directory(folder))
            continue;
        const std::string game = folder.filename();
        checkTexts(game);
        for (const fs::path& file : sorted(folder))
            if (file.extension() == ".json")
                checkRows(game + "/" + file.stem().string());
    }
    checkNames();
    for (const fs::path& file : fs::recursive_directory_iterator(src))
        if (file.extension() == ".cpp" || file.extension() == ".h")
            checkSource(file);
}

/// Reads the object in a file. It is empty when the file is damaged.
TableCheck::Json TableCheck::readObject(const std::string& file)
{
    std::vector<std::set<std::string>> open;
    const auto notice = [&](int, Json::parse_event_t event, Json& key) {
        if (event == Json::parse_event_t::object_start)
            open.emplace_back();
        else if (event == Json::parse_event_t::object_end)
            open.pop_back();
        else if (event == Json::parse_event_t::key && !open.back().insert(key.get<std::string>()).second)
            complain(file, key.dump() + " stands there twice");
        return true;
    };
    Json object = Json::parse(Files::read(file).value_or(""), notice, false);
    if (object.is_object())
        return object;
    complain(file, "missing or damaged");
    return Json::object();
}

void TableCheck::checkTexts(const std::string& game)
{
    const std::string folder = "config/" + game + "/tip/";
    const Json& english = texts_[game] = readObject(folder + "en.json");
    for (const std::string& language : LANGUAGE_LIST) {
        const std::string file = folder + language + ".json";
        checkTranslation(file, english, language == "en" ? english : readObject(file));
    }
}

void TableCheck::checkTranslation(const std::string& file, const Json& english, const Json& texts)
{
    std::vector<std::string> keys, expected;
    for (const auto& [key, text] : texts.items()) {
        keys.push_back(key);
        if (!text.is_string() || text == "")
            complain(file, key + " has no text");
        else if (!english.contains(key))
            complain(file, key + " is missing in English");
        else if (placeholders(text) != placeholders(english[key]))
            complain(file, key + " has other placeholders than in English");
    }
    for (const auto& [key, text] : english.items()) {
        expected.push_back(key);
        if (!texts.contains(key))
            complain(file, key + " is missing");
    }
    if (keys != expected && std::is_permutation(keys.begin(), keys.end(), expected.begin(), expected.end()))
        complain(file, "the keys stand in another order than in English");
}

/// Checks that all rows have the same fields, also those that nobody reads yet.
void TableCheck::checkRows(const std::string& table)
{
    const std::string file = "config/" + table + ".json";
    const Json rows = readObject(file);
    const Json* before = nullptr;
    for (const auto& [key, row] : rows.items()) {
        rows_.insert(table + "/" + key);
        if (before && shape(row) != shape(*before))
            complain(file, key + " has other fields than the row before");
        before = &row;
    }
}

void TableCheck::checkNames()
{
    using Kind = ContentReport::Kind;
    static const std::set<std::string> awards{"exp", "gold", "diamonds"};
    for (const ContentTableBase* table : ContentTableBase::all()) {
        const ContentReport report = table->check();
        problems_.insert(problems_.end(), report.problems.begin(), report.problems.end());
        names_.insert(names_.end(), report.names.begin(), report.names.end());
        const auto exists = [&](const std::string& row) { return rows_.count(table->game() + "/" + row) > 0; };
        for (const auto& [kind, name, place] : report.names) {
            if (kind == Kind::Text && !hasText(table->game(), name, false))
                complain(place, name + " has no text");
            if (kind == Kind::Row && !exists(name))
                complain(place, name + " does not exist");
            if (kind == Kind::Item && !awards.count(name) && !exists("pet/" + name) && !exists("diceSkin/" + name) &&
                !exists("petCard/" + name))
                complain(place, name + " is no item");
        }
    }
}

void TableCheck::checkSource(const std::string& file)
{
    for (const SourceText& text : findTexts(*Files::read(fs::absolute(file)))) {
        bool found = false;
        for (const auto& [game, texts] : texts_) {
            // What belongs to one game is only shown while that game runs.
            const bool reads = text.game.empty() ? file.find("/product/") == std::string::npos ||
                                                       file.find("/product/" + game + "/") != std::string::npos
                                                 : text.game == game;
            found = found || (reads && hasText(game, text.key, text.beginning));
        }
        if (!found)
            complain(file, text.key + " has no text");
    }
}

bool TableCheck::hasText(const std::string& game, const std::string& key, bool beginning) const
{
    auto texts = texts_.find(game);
    if (texts == texts_.end())
        return false;
    if (!beginning)
        return texts->second.contains(key);
    const auto& items = texts->second.items();
    return std::any_of(items.begin(), items.end(), [&](const auto& text) { return text.key().rfind(key, 0) == 0; });
}
