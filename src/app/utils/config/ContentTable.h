#pragma once

#include "app/utils/config/ContentField.h"
#include "app/utils/config/RowId.h"

#include <algorithm>
#include <unordered_map>

/// What all content tables have in common, whatever their rows.
class ContentTableBase {
public:
    /// Every table that the program reads, for tools/check-tables.
    static const std::vector<const ContentTableBase*>& all();

    const std::string& game() const { return game_; }
    const std::string& name() const { return name_; }
    /// Reads the file once more, only to tell what it names and what is wrong with it.
    virtual ContentReport check() const = 0;

protected:
    ContentTableBase(const char* game, const char* name);
    ~ContentTableBase() = default;
    static void log(const ContentReport& report);

private:
    std::string game_;
    std::string name_;
};

/// The read-only table res/config/<game>/<name>.json: read when it is first asked for, then kept. Rows and references
/// to them stay valid until the program ends. ContentField.h tells how to write a `Row`. If the file has rows of
/// another form, they are read as `Stored`, and each is converted to a `Row`.
template <class Row, class Stored = Row> class ContentTable final : public ContentTableBase {
public:
    /// Rows are in the order of the file, or sorted by a member: {"ludo", "GiftConfig", &GiftItem::sort}.
    ContentTable(const char* game, const char* name, int Row::*order = nullptr)
        : ContentTableBase(game, name), order_(order)
    {
    }

    const std::vector<Row>& rows() const
    {
        load();
        return rows_;
    }

    const Row* find(const RowId& id) const
    {
        load();
        auto found = places_.find(id.text());
        return found == places_.end() ? nullptr : &rows_[found->second];
    }

    template <class Condition> std::vector<const Row*> select(const Condition& condition) const
    {
        std::vector<const Row*> selected;
        for (const Row& row : rows())
            if (condition(row))
                selected.push_back(&row);
        return selected;
    }

    ContentReport check() const override
    {
        return readContentRows(game(), name(), [](const std::string&) { (void)Stored{}; });
    }

private:
    void load() const
    {
        if (loaded_)
            return;
        loaded_ = true;
        std::vector<std::pair<std::string, Stored>> stored;
        log(readContentRows(game(), name(), [&](const std::string& key) { stored.emplace_back(key, Stored{}); }));
        std::vector<std::pair<std::string, Row>> rows(stored.begin(), stored.end());
        if (order_)
            std::stable_sort(rows.begin(), rows.end(),
                             [this](const auto& a, const auto& b) { return a.second.*order_ < b.second.*order_; });
        for (auto& [key, row] : rows) {
            places_.emplace(key, rows_.size());
            rows_.push_back(std::move(row));
        }
    }

    int Row::*order_;
    mutable bool loaded_ = false;
    mutable std::vector<Row> rows_;
    mutable std::unordered_map<std::string, size_t> places_;
};
