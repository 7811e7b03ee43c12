#pragma once

#include "app/utils/config/ContentField.h"

#include <map>
#include <nlohmann/json.hpp>
#include <set>

/// Looks through all texts and content tables for what a player would notice: a key without a text, a placeholder that
/// one language lacks, a row that names another one which does not exist.
class TableCheck {
public:
    /// The tables are those in the folder config/ of `res`, read as the client reads them. `src` holds the sources that
    /// ask for texts.
    TableCheck(const std::string& res, const std::string& src);

    const std::vector<std::string>& problems() const { return problems_; }
    /// All that the rows name.
    const std::vector<ContentReport::Name>& names() const { return names_; }

private:
    using Json = nlohmann::ordered_json;

    void complain(const std::string& place, const std::string& problem) { problems_.push_back(place + ": " + problem); }
    Json readObject(const std::string& file);
    void checkTexts(const std::string& game);
    void checkTranslation(const std::string& file, const Json& english, const Json& texts);
    void checkRows(const std::string& table);
    void checkNames();
    void checkSource(const std::string& file);
    bool hasText(const std::string& game, const std::string& key, bool beginning) const;

    std::map<std::string, Json> texts_; // in English, by game
    std::set<std::string> rows_;        // "ludo/guide/7"
    std::vector<ContentReport::Name> names_;
    std::vector<std::string> problems_;
};
