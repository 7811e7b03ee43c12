/*
 * Threads draw the next index from a shared counter, so a slow item does not hold up the rest; the
 * calling thread works too.
 */
#include "Parallel.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <vector>

void inParallel(size_t count, unsigned threads, const std::function<void(size_t)>& work)
{
    std::atomic<size_t> next{0};
    auto worker = [&] {
        try {
            for (size_t index; (index = next++) < count;)
                work(index);
        } catch (...) {
            // Moves the counter to the end, so the other threads stop after their current item.
            next = count;
            throw;
        }
    };
    std::vector<std::future<void>> others;
    for (size_t i = 1; i < std::min<size_t>(threads, count); ++i)
        others.push_back(std::async(std::launch::async, worker));
    std::exception_ptr error;
    auto keepError = [&error](auto&& step) {
        try {
            step();
        } catch (...) {
            error = error ? error : std::current_exception();
        }
    };
    keepError(worker);
    // Every thread is waited for even after an error, since they use these local variables; the
    // first error kept is the one rethrown.
    for (std::future<void>& other : others)
        keepError([&other] { other.get(); });
    if (error)
        std::rethrow_exception(error);
}
