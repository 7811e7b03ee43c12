#pragma once

#include <exception>
#include <functional>
#include <string>

/// An error that nobody caught.
struct ErrorReport {
    std::string message;
    std::string stack;
};

void setErrorReporter(std::function<void(const ErrorReport&)> reporter);
void reportError(std::exception_ptr error);

/// Runs a callback, and reports the error that it may throw. Returns false when it has thrown.
template <class F, class... Args> bool guarded(F&& callback, Args&&... args)
{
    try {
        callback(std::forward<Args>(args)...);
        return true;
    } catch (...) {
        reportError(std::current_exception());
        return false;
    }
}

/// Calls `callback` unless it is empty, and reports the error that it may throw. Takes a copy, since the call may
/// replace the original.
template <class... Parameters, class... Args> void notify(std::function<void(Parameters...)> callback, Args&&... args)
{
    if (callback)
        guarded(callback, std::forward<Args>(args)...);
}
