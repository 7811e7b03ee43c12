#pragma once

#include "app/utils/event/GameEvent.h"
#include "app/utils/network/Entries.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

/// A key in the web server's replies, and the field or setter of a record that takes its value.
template <class Record> struct ReplyField {
    const char* key;
    /// Whether the value becomes 0 or empty when a player's full record lacks the key. Elsewhere, a missing key leaves
    /// the value as it is.
    bool isAlwaysTold;
    std::function<void(Record&, const json&)> take;
    std::function<json(const Record&)> tell = nullptr;
    const char* event = nullptr;
};

template <class Value> Value valueOf(const json& told)
{
    if constexpr (std::is_same_v<Value, json>)
        return decodedJson(told);
    else
        return Entries::read<Value>(told);
}

template <class Record, class Value>
ReplyField<Record> always(const char* key, Value Record::*member, const char* event = nullptr)
{
    return {key, true, [member](Record& record, const json& told) { record.*member = valueOf<Value>(told); },
            [member](const Record& record) { return Entries::write(record.*member); }, event};
}
template <class Record, class Value> ReplyField<Record> always(const char* key, void (Record::*setter)(Value))
{
    return {key, true,
            [setter](Record& record, const json& told) { (record.*setter)(valueOf<std::decay_t<Value>>(told)); }};
}
template <class Target> auto ifGiven(const char* key, Target target, const char* event = nullptr)
{
    auto field = always(key, target);
    field.isAlwaysTold = false;
    field.event = event;
    return field;
}

/// Sets the fields of a record from a reply. `isPlayer`: the reply is the full record of a player.
template <class Record>
void takeFields(Record& record, const json& reply, const std::vector<ReplyField<Record>>& fields, bool isPlayer)
{
    for (const ReplyField<Record>& field : fields) {
        if (!hasField(reply, field.key) && !(isPlayer && field.isAlwaysTold))
            continue;
        field.take(record, fieldOf(reply, field.key));
        if (field.event)
            GameEvent::dispatchEvent(field.event);
    }
}

/// What a game keeps of the player's account: `Game::account` makes one for each login, and the web server's replies
/// fill it. It names the keys that it reads:
///
///     struct Account : GameAccountOf<Account> {
///         int petId = 0;
///         std::vector<int> pets;
///         static std::vector<Field> fields()
///         {
///             return {always("petId", &Account::petId), ifGiven("petList", &Account::pets, NEW_PETS)};
///         }
///     };
///     app->userData->of<yahtzee::Account>().pets;
class GameAccount {
public:
    virtual ~GameAccount() = default;
    virtual void take(const json& reply, bool isPlayer) = 0;
    virtual void tell(json& profile) const = 0;
};

template <class Account> class GameAccountOf : public GameAccount {
public:
    using Field = ReplyField<Account>;

    void take(const json& reply, bool isPlayer) override
    {
        takeFields(static_cast<Account&>(*this), reply, all(), isPlayer);
    }
    void tell(json& profile) const override
    {
        for (const Field& field : all())
            if (field.tell)
                profile[field.key] = field.tell(static_cast<const Account&>(*this));
    }

private:
    static const std::vector<Field>& all()
    {
        static const std::vector<Field> fields = Account::fields();
        return fields;
    }
};
