#pragma once

#include "app/utils/common/JsonValues.h"
#include "engine/io/Json.h"

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <string>
#include <tuple>
#include <type_traits>
#include <vector>

/// Reads and writes messages. A message is a list, in which the place of an entry says what it means. Its record names
/// the fields in the same order:
///
///     struct Turn {
///         long long playerId = 0;
///         bool isCanRoll = false;
///         auto entries() { return std::tie(playerId, isCanRoll); }
///     };
///     const Turn turn = Entries::read<Turn>(data);
///     send(11, Entries::write(Turn{7001, true}));
///
/// Fields may be numbers, texts, flags, optionals, records, and lists, arrays or maps of them; std::ignore skips an
/// entry. A field whose entry is missing keeps its value, and nothing here throws. A record whose message has another
/// form brings its own read() and write().
class Entries {
public:
    /// A number that is kept within bounds.
    template <int Least, int Most> class Within {
    public:
        Within(int value = Least) : value_(std::clamp(value, Least, Most)) {}
        operator int() const { return value_; }

        static Within read(const json& from) { return int(std::clamp<long long>(toInteger(from), Least, Most)); }
        json write() const { return value_; }

    private:
        int value_;
    };

    template <class Record> static Record read(const json& data)
    {
        if constexpr (HasOwnForm<Record>::value) {
            return Record::read(data);
        } else {
            Record record;
            readInto(record, data);
            return record;
        }
    }
    /// Reads a message's entries into these fields, one after the other: for a record's own read().
    template <class... Fields> static void readFields(const json& list, Fields&... fields)
    {
        int index = 0;
        (readField(fields, fieldOf(list, index++)), ...);
    }
    template <class Value> static json write(Value value)
    {
        if constexpr (HasOwnForm<Value>::value)
            return value.write();
        else
            return toJson(value);
    }

private:
    template <class Value, class = void> struct IsRecord : std::false_type {
    };
    template <class Value>
    struct IsRecord<Value, std::void_t<decltype(std::declval<Value&>().entries())>> : std::true_type {
    };

    template <class Value, class = void> struct HasOwnForm : std::false_type {
    };
    template <class Value>
    struct HasOwnForm<Value, std::void_t<decltype(std::declval<Value&>().write())>> : std::true_type {
    };

    // ---- Reading

    template <class Value> static void readInto(Value& value, const json& from)
    {
        if constexpr (HasOwnForm<Value>::value)
            value = Value::read(from);
        else if constexpr (IsRecord<Value>::value)
            std::apply([&](auto&... fields) { readFields(from, fields...); }, value.entries());
        else if constexpr (std::is_floating_point_v<Value>)
            value = from.is_number() ? from.get<Value>() : Value();
        else if constexpr (std::is_same_v<Value, json>)
            value = from;
        else if constexpr (std::is_same_v<Value, std::string>)
            value = toText(from);
        else if constexpr (std::is_same_v<Value, bool>)
            value = toFlag(from);
        else if constexpr (std::is_integral_v<Value>)
            value = Value(toInteger(from));
        else
            static_assert(std::is_same_v<Value, const decltype(std::ignore)>, "no way to read this");
    }
    template <class Field> static void readField(Field& field, const json& from)
    {
        if (!from.is_null())
            readInto(field, from);
    }
    template <class Value> static void readInto(std::optional<Value>& value, const json& from)
    {
        readInto(value.emplace(), from);
    }
    template <class Value> static void readInto(std::vector<Value>& values, const json& from)
    {
        values.clear();
        for (const json& each : toList(from))
            readInto(values.emplace_back(), each);
    }
    template <class Value, size_t Length> static void readInto(std::array<Value, Length>& values, const json& from)
    {
        const std::vector<json> list = toList(from);
        for (size_t i = 0; i < std::min(Length, list.size()); ++i)
            readInto(values[i], list[i]);
    }
    /// Reads an object whose keys are numbers. Some servers write the whole object as a text.
    template <class Value> static void readInto(std::map<long long, Value>& values, const json& from)
    {
        values.clear();
        const json object = decodedJson(from);
        if (object.is_object())
            for (const auto& [key, each] : object.items())
                readInto(values[toInteger(json(key))], each);
    }

    // ---- Writing

    /// Returns the entries as a list, or an empty object if there are none: the data of a message without fields.
    static json listOf(std::vector<json> entries)
    {
        return entries.empty() ? json::object() : json(std::move(entries));
    }

    template <class Value> static json toJson(Value& value)
    {
        if constexpr (HasOwnForm<Value>::value)
            return value.write();
        else if constexpr (IsRecord<Value>::value)
            return std::apply([](auto&... fields) { return listOf({toJson(fields)...}); }, value.entries());
        else if constexpr (std::is_same_v<Value, const decltype(std::ignore)>)
            return 0;
        else if constexpr (std::is_same_v<Value, bool>)
            return int(value);
        else
            return value;
    }
    template <class Value> static json toJson(std::optional<Value>& value) { return value ? toJson(*value) : json(); }
    template <class Value> static json toJson(std::vector<Value>& values)
    {
        json list = json::array();
        for (Value& each : values)
            list.push_back(toJson(each));
        return list;
    }
    template <class Value> static json toJson(std::map<long long, Value>& values)
    {
        json object = json::object();
        for (auto& [key, each] : values)
            object[std::to_string(key)] = toJson(each);
        return object;
    }
};

/// A message without fields: `using TableCleared = PlainMessage<26>;`
template <int Command> struct PlainMessage {
    static constexpr int command = Command;

    auto entries() { return std::tie(); }
};
