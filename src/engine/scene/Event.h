#pragma once

#include "engine/scene/Ref.h"

#include <any>
#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>

class Node;

/// A named message with fields. A number or an enum can be read as any type of number, and a text as a std::string.
/// Everything else can only be read as the type that went in.
class Event {
public:
    class Value {
    public:
        template <class T> Value(T value)
        {
            if constexpr (std::is_same_v<T, bool>)
                any_ = value;
            else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
                any_ = static_cast<long long>(value);
            else if constexpr (std::is_floating_point_v<T>)
                any_ = static_cast<double>(value);
            else if constexpr (std::is_convertible_v<T, std::string_view>)
                any_ = std::string(std::move(value));
            else
                any_ = std::move(value);
        }

        template <class T> const T* as() const { return std::any_cast<T>(&any_); }

    private:
        std::any any_;
    };

    using Fields = std::map<std::string, Value>;

    Event(std::string name, Fields fields = {}) : name_(std::move(name)), fields_(std::move(fields)) {}

    const std::string& name() const { return name_; }
    bool has(const std::string& field) const { return fields_.count(field) > 0; }

    /// The field's value. Throws when there is no such field, or it cannot be read as a T.
    template <class T> T get(const std::string& field) const
    {
        if (auto it = fields_.find(field); it != fields_.end()) {
            const Value& value = it->second;
            if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) {
                if (auto* whole = value.as<long long>())
                    return static_cast<T>(*whole);
                if (auto* real = value.as<double>())
                    return static_cast<T>(*real);
            } else if (auto* exact = value.as<T>()) {
                return *exact;
            }
        }
        throw std::invalid_argument("event " + name_ + " has no such field: " + field);
    }

    template <class T> T get(const std::string& field, T otherwise) const
    {
        return has(field) ? get<T>(field) : otherwise;
    }

private:
    std::string name_;
    Fields fields_;
};

using EventCallback = std::function<void(const Event&)>;

/// Hands events to whoever listens for their name, at once and in the same call. Listeners may dispatch again, remove
/// listeners (themselves too) and close views meanwhile. A listener that is added meanwhile gets only later events.
class EventSource {
public:
    class Listener {
    public:
        void remove();

    private:
        friend class EventSource;
        struct State;
        std::weak_ptr<State> state_;
    };

    /// Listens until `owner` has gone, and gets events only while the owner is on stage. An event goes first to the
    /// listeners with an owner, from the topmost owner on the screen down, and then to all others.
    Listener listen(const std::string& name, Node& owner, EventCallback callback);
    /// Listens until remove() of the returned listener is called.
    Listener listen(const std::string& name, EventCallback callback);

    void dispatch(const Event& event);
    bool hasListener(const std::string& name) const;
    size_t size() const;

private:
    std::map<std::string, std::vector<std::shared_ptr<Listener::State>>> listeners_;
};
