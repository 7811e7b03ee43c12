/*
 * Reads a timeline from text and works out its value at a given moment. read() lets through only
 * timelines with at least one key and with times that never fall, and at() relies on both for its
 * search. Between two keys, numbers and colours are blended, while a string keeps the earlier
 * key's value until the next key is reached.
 */
#pragma once

#include "engine/layout/Values.h"

#include <algorithm>
#include <optional>

/// A value that changes over time, written "0:1 0.4:1.2 QuadOut 0.8:1": at 0.4 s it is 1.2 and got there by QuadOut.
template <class T> class Keys {
public:
    static Keys read(const std::string& text);

    bool empty() const { return keys_.empty(); }
    float end() const { return keys_.empty() ? 0 : keys_.back().time; }
    using Value = std::conditional_t<std::is_same_v<T, std::string>, const std::string&, T>;
    /// The value at this time. `usual` is the ease of keys that name none. Not to be called when empty().
    Value at(float time, Ease usual) const;

    template <class F> void forEach(F visit) const
    {
        for (const Key& key : keys_)
            visit(key.value);
    }

private:
    struct Key {
        float time;
        T value;
        // How the value moves from the key before to this one; empty if the text names no ease.
        std::optional<Ease> ease;
    };

    static float between(float from, float to, float progress) { return from + (to - from) * progress; }
    static Color between(Color from, Color to, float progress);
    static const std::string& between(const std::string& from, const std::string&, float) { return from; }

    std::vector<Key> keys_;
};

template <class T> Keys<T> Keys<T>::read(const std::string& text)
{
    Keys keys;
    for (const std::string& word : splitWords(text)) {
        size_t colon = word.find(':');
        // A word without a colon belongs to the key before it. As the first word it has no such
        // key and is an error.
        if (colon == std::string::npos && !keys.empty()) {
            keys.keys_.back().ease = valueOf<Ease>(word);
            continue;
        }
        if (colon == std::string::npos)
            throw std::invalid_argument("\"" + word + "\" is no key like 0.5:20");
        float time = valueOf<float>(word.substr(0, colon));
        // Equal times are allowed and make a jump: "0:1 0.5:1 0.5:3" stays at 1 and is 3 from 0.5
        // s on.
        if (time < 0 || (!keys.empty() && time < keys.end()))
            throw std::invalid_argument("\"" + word + "\" is earlier than the key before it");
        keys.keys_.push_back({time, valueOf<T>(word.substr(colon + 1)), {}});
    }
    if (keys.empty())
        throw std::invalid_argument("there are no keys");
    return keys;
}

template <class T> typename Keys<T>::Value Keys<T>::at(float time, Ease usual) const
{
    auto next = std::upper_bound(keys_.begin(), keys_.end(), time,
                                 [](float moment, const Key& key) { return moment < key.time; });
    // Before the first key its value holds already, just as the last one holds after the end.
    if (next == keys_.begin())
        return next->value;
    const Key& last = *std::prev(next);
    if (next == keys_.end())
        return last.value;
    // Never divides by zero, because last.time <= time < next->time. With keys at 0 and 0.4, a
    // time of 0.1 gives 0.25.
    float progress = (time - last.time) / (next->time - last.time);
    return between(last.value, next->value, eased(next->ease.value_or(usual), progress));
}

template <class T> Color Keys<T>::between(Color from, Color to, float progress)
{
    // Adding 0.5 rounds to the nearest step: halfway from 0 to 255 is 127.5 and becomes 128. The
    // clamp holds the channel in range should an ease leave 0 to 1.
    auto channel = [&](uint8_t a, uint8_t b) { return std::clamp(int(between(a, b, progress) + 0.5f), 0, 255); };
    return {channel(from.r, to.r), channel(from.g, to.g), channel(from.b, to.b)};
}
