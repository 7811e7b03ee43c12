#include "app/utils/config/TextTables.h"

#include "app/Globals.h"
#include "app/utils/config/ClientTexts.h"
#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace {

TextTables::Table readTable(const std::string& file)
{
    const std::optional<std::string> content = Files::read(file);
    const auto texts = content ? nlohmann::json::parse(*content, nullptr, false) : nlohmann::json();
    if (!texts.is_object()) {
        logLine("%s is %s", file.c_str(), content ? "damaged" : "missing");
        return {};
    }
    TextTables::Table table;
    for (const auto& [key, text] : texts.items())
        if (text.is_string())
            table.emplace(key, text.get<std::string>());
        else
            logLine("%s: %s is no text", file.c_str(), key.c_str());
    return table;
}

const std::string& textOf(const TextTables::Table& table, const std::string& key)
{
    static const std::string none;
    auto text = table.find(key);
    return text == table.end() ? none : text->second;
}

} // namespace

const std::string& TextTables::get(const std::string& key)
{
    if (LANGUAGE.empty())
        LANGUAGE = "en";
    if (change_ == Change::AtOnce || current().empty())
        current_ = &table(LANGUAGE);
    const std::string& text = textOf(*current_, key);
    if (text.empty() && !key.empty() && clientTexts.get(key, LANGUAGE).empty() && missing.insert(key).second)
        logLine("no text has the key %s", key.c_str());
    return text;
}

const std::string& TextTables::get(const std::string& key, const std::string& language)
{
    return textOf(table(language), key);
}

const TextTables::Table& TextTables::current() const
{
    static const Table none;
    return current_ ? *current_ : none;
}

const TextTables::Table& TextTables::table(const std::string& language)
{
    const auto known = std::find(LANGUAGE_LIST.begin(), LANGUAGE_LIST.end(), language);
    const size_t index = known == LANGUAGE_LIST.end() ? 0 : known - LANGUAGE_LIST.begin();
    if (!tables_[index])
        tables_[index] = readTable("config/" + game_ + "/tip/" + LANGUAGE_LIST[index] + ".json");
    return *tables_[index];
}
