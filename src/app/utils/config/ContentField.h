#pragma once

#include <functional>
#include <string>
#include <vector>

/// All that a table's fields refer to, such as texts and pictures, and what is wrong with the table.
struct ContentReport {
    enum class Kind { Text, Picture, Sound, Animation, Movement, Row, Item };
    struct Name {
        Kind kind;
        std::string name;
        /// "yahtzee/pet 5001 icon": table, row and field.
        std::string place;
    };

    std::vector<Name> names;
    std::vector<std::string> problems;
};

/// A field of the row that a content table is reading right now. The struct of a row has a member for each field:
///
///     struct PetSkill {
///         int id = rowKey();
///         std::string name = field("name").textKey();
///     };
///
/// At any other time fields are empty, so a row that you make by hand begins with zeros and empty texts.
class ContentField {
public:
    explicit ContentField(const char* name) : name_(name) {}

    /// T is one of the types at the end of ContentField.cpp.
    template <class T> operator T() const;

    /// Allows the field to be missing. Without this call, a row that lacks the field is reported as a problem.
    ContentField& optional();

    // These functions say, for tools/check-tables, that the field's value is the name of something, such as a text or a
    // picture. In an argument, "*" stands for the value. The values "" and 0 name nothing.
    ContentField& textKey() { return names(ContentReport::Kind::Text, "*"); }
    ContentField& picture(const char* frame) { return names(ContentReport::Kind::Picture, frame); }
    ContentField& sound(const char* file) { return names(ContentReport::Kind::Sound, file); }
    ContentField& animation(const char* file) { return names(ContentReport::Kind::Animation, file); }
    ContentField& movement() { return names(ContentReport::Kind::Movement, "*"); }
    /// Says that the value names a row of another table of the same game: rowOf("petSkill/*").
    ContentField& rowOf(const char* row) { return names(ContentReport::Kind::Row, row); }
    /// Says that the value names something that a player of the dice game can own or win.
    ContentField& item() { return names(ContentReport::Kind::Item, "*"); }

private:
    ContentField& names(ContentReport::Kind kind, const char* pattern);

    const char* name_;
    bool optional_ = false;
    ContentReport::Kind kind_ = ContentReport::Kind::Text;
    const char* pattern_ = nullptr;
};

inline ContentField field(const char* name)
{
    return ContentField(name);
}

/// The key under which the row stands in its file.
inline ContentField rowKey()
{
    return ContentField("");
}

/// Calls `readRow` for each row of res/config/<game>/<table>.json, in the order of the file. During the call,
/// field() and rowKey() give the values of that row.
ContentReport readContentRows(const std::string& game, const std::string& table,
                              const std::function<void(const std::string& key)>& readRow);
