/*
 * Fetches and stores secrets without holding up the caller. The keyring is read and written on
 * detached threads, which get their own copies of key, value and keyring, while the shared state
 * is touched by the calling thread alone. Answers come back through Stage::later(), even those
 * that are known at once, so a caller has one order of events to deal with.
 */
#include "engine/io/Secrets.h"

#include "engine/io/Keyring.h"
#include "engine/scene/Stage.h"

#include <future>
#include <map>
#include <thread>

namespace {

struct State {
    std::shared_ptr<Keyring> keyring = Keyring::system();
    /// The secrets that this run has set, by key.
    std::map<std::string, std::string> known;
    std::shared_future<void> lastWrite;
};

State& state()
{
    static State state;
    return state;
}

// Looks once whether the answer is there and, if not, queues itself again, so a slow keyring
// blocks nobody.
void callBack(std::shared_future<std::string> answer, std::function<void(const std::string&)> callback)
{
    Stage::get().later([answer = std::move(answer), callback = std::move(callback)] {
        if (answer.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
            callback(answer.get());
        else
            callBack(answer, callback);
    });
}

template <class Result> std::shared_future<Result> inBackground(std::function<Result()> work)
{
    std::packaged_task<Result()> task(std::move(work));
    std::shared_future<Result> result = task.get_future().share();
    std::thread(std::move(task)).detach();
    return result;
}

} // namespace

void Secrets::get(const std::string& key, std::function<void(const std::string&)> callback)
{
    const auto& known = state().known;
    auto found = known.find(key);
    if (found != known.end() || !state().keyring) {
        std::string secret = found != known.end() ? found->second : "";
        Stage::get().later([secret, callback = std::move(callback)] { callback(secret); });
        return;
    }
    callBack(inBackground<std::string>([key, keyring = state().keyring] { return keyring->find(key); }),
             std::move(callback));
}

void Secrets::set(const std::string& key, const std::string& value)
{
    // A key that is new to this run is written whatever its value, since the keyring may hold
    // another one.
    auto [known, isNew] = state().known.emplace(key, value);
    if (!isNew && known->second == value)
        return;
    known->second = value;
    if (!state().keyring)
        return;
    // Waits for the write before it, since separate threads could finish in any order: after
    // setting "a" and then "b", the keyring must end with "b".
    state().lastWrite = inBackground<void>([key, value, keyring = state().keyring, before = state().lastWrite] {
        if (before.valid())
            before.wait();
        keyring->keep(key, value);
    });
}

void Secrets::setKeyring(std::shared_ptr<Keyring> keyring)
{
    state().keyring = std::move(keyring);
    state().known.clear();
}
