#pragma once

#include <deque>
#include <functional>
#include <optional>

/// A queue with two ends. Every match plays its events one after the other through one: handlers push steps at the
/// back, the scene runs the first step and takes it away when its animation has ended. The push callback lets the scene
/// notice when the queue grows too long.
template <class T> class List {
public:
    /// Where the elements stand: the front at `first`, the back at `last`. Empty when `last` is below `first`.
    struct Storage {
        long long first = 0;
        long long last = -1;
        /// A mark that the push callback may set; removeAll drops it.
        bool isBool = false;
    };
    using PushCallback = std::function<void(Storage&)>;

    explicit List(PushCallback callBack = nullptr) : callBack_(std::move(callBack)) {}

    void pushlast(T value)
    {
        elements_.push_back(std::move(value));
        ++storage_.last;
        if (callBack_)
            callBack_(storage_);
    }

    /// A copy, so that a step may pop itself while it runs.
    std::optional<T> first() const { return elements_.empty() ? std::nullopt : std::optional<T>(elements_.front()); }
    std::optional<T> popfirst()
    {
        if (elements_.empty())
            return std::nullopt;
        std::optional<T> value(std::move(elements_.front()));
        elements_.pop_front();
        ++storage_.first;
        return value;
    }

    void removeAll()
    {
        elements_.clear();
        storage_ = {};
    }

    int getSize() const { return int(elements_.size()); }

private:
    std::deque<T> elements_;
    Storage storage_;
    PushCallback callBack_;
};
