#include "engine/base/Errors.h"

#include "engine/base/Log.h"

#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <iterator>
#include <unwind.h>

namespace {

std::function<void(const ErrorReport&)> reporter_;

// The calls that led to the last throw of this thread.
thread_local void* throwCalls_[32];
thread_local int throwCallCount_ = 0;

_Unwind_Reason_Code noteCall(_Unwind_Context* context, void*)
{
    if (size_t(throwCallCount_) == std::size(throwCalls_))
        return _URC_END_OF_STACK;
    // One byte back, since a call's return address may already lie in the next function.
    throwCalls_[throwCallCount_++] = reinterpret_cast<void*>(_Unwind_GetIP(context) - 1);
    return _URC_NO_REASON;
}

std::string readableCall(void* address)
{
    Dl_info info{};
    if (!dladdr(address, &info) || !info.dli_sname)
        return {};
    int status = 0;
    char* name = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, &status);
    std::string call = status == 0 && name ? name : info.dli_sname;
    free(name);
    return call;
}

std::string throwStack()
{
    std::string stack;
    for (int i = 0; i < throwCallCount_; ++i)
        if (std::string call = readableCall(throwCalls_[i]); !call.empty() && call != "__cxa_throw")
            stack += call + "\n";
    return stack;
}

std::string messageOf(const std::exception_ptr& error)
{
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return known.what();
    } catch (const std::string& text) {
        return text;
    } catch (const char* text) {
        return text;
    } catch (...) {
        return "an error without a message";
    }
}

} // namespace

// Takes the place of the C++ library's function: notes the calls that have led to a `throw`, and then throws. When the
// error is caught, these calls are gone. If the C++ library is linked statically, its own __cxa_throw is used instead,
// and error reports lack the calls.
extern "C" __attribute__((weak)) void __cxa_throw(void* thrown, std::type_info* type, void (*destroy)(void*))
{
    using Throw = void (*)(void*, std::type_info*, void (*)(void*));
    static const Throw original = reinterpret_cast<Throw>(dlsym(RTLD_NEXT, "__cxa_throw"));
    throwCallCount_ = 0;
    _Unwind_Backtrace(noteCall, nullptr);
    original(thrown, type, destroy);
    abort();
}

void setErrorReporter(std::function<void(const ErrorReport&)> reporter)
{
    reporter_ = std::move(reporter);
}

void reportError(std::exception_ptr error)
{
    std::string stack = throwStack();
    ErrorReport report{messageOf(error), std::move(stack)};
    if (!reporter_) {
        logLine("uncaught error: %s\n%s", report.message.c_str(), report.stack.c_str());
        return;
    }
    try {
        reporter_(report);
    } catch (...) {
        logLine("the error reporter failed on: %s", report.message.c_str());
    }
}
