#pragma once

#include <array>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>

class Label;

/// The texts of one game in the five interface languages: res/config/<game>/tip/<language>.json. A key without a text
/// gives "".
class TextTables {
public:
    using Table = std::unordered_map<std::string, std::string>;
    /// When a change of LANGUAGE takes effect: with the next text, or with the first one after clear().
    enum class Change { AtOnce, AfterClear };

    explicit TextTables(std::string game, Change change = Change::AtOnce) : game_(std::move(game)), change_(change) {}

    /// The text in LANGUAGE. An empty LANGUAGE becomes "en", and an unknown one counts as English.
    const std::string& get(const std::string& key);
    /// The text in this language. Also asks whether a key has a text: one without is not noted in `missing`.
    const std::string& get(const std::string& key, const std::string& language);

    void clear() { current_ = nullptr; }

    /// Keys that should have a text, but have none, neither in their game nor in the client. Each is logged once.
    static inline std::set<std::string> missing;

private:
    const Table& current() const;
    const Table& table(const std::string& language);

    std::string game_;
    Change change_;
    std::array<std::optional<Table>, 5> tables_; // in the order of LANGUAGE_LIST
    const Table* current_ = nullptr;
};
