#pragma once

#include <memory>
#include <stdexcept>

/// Something that can go away while others still refer to it.
class Trackable {
public:
    Trackable() = default;
    Trackable(const Trackable&) = delete;
    Trackable& operator=(const Trackable&) = delete;
    virtual ~Trackable() { endTracking(); }

protected:
    void endTracking()
    {
        if (presence_)
            *presence_ = false;
        presence_.reset();
        gone_ = true;
    }

private:
    template <class T> friend class Ref;

    std::shared_ptr<bool> presence() const
    {
        if (!presence_ && !gone_)
            presence_ = std::make_shared<bool>(true);
        return presence_;
    }

    mutable std::shared_ptr<bool> presence_;
    bool gone_ = false;
};

/// A reference that does not keep its target alive. It turns false when the target is deleted or, if that is a node,
/// removed. Using a Ref that is false throws.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target_(target), presence_(target ? target->presence() : nullptr) {}
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Ref(const Ref<U>& other) : Ref(other.get())
    {
    }

    explicit operator bool() const { return presence_ && *presence_; }
    T* get() const { return *this ? target_ : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!*this)
            throw std::logic_error("used a reference to something that is gone");
        return *target_;
    }

    bool operator==(const Ref& other) const { return get() == other.get(); }
    bool operator!=(const Ref& other) const { return !(*this == other); }

private:
    T* target_ = nullptr;
    std::shared_ptr<bool> presence_;
};

/// Wraps a callback: once `owner` has gone, calling it does nothing.
template <class T, class F> auto whileAlive(T* owner, F callback)
{
    return [ref = Ref<T>(owner), callback = std::move(callback)](auto&&... args) mutable {
        if (ref)
            callback(std::forward<decltype(args)>(args)...);
    };
}
