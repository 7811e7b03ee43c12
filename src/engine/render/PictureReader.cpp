#include "engine/render/PictureReader.h"

#include "engine/base/Errors.h"
#include "engine/io/Files.h"
#include "engine/render/Renderer.h"

#include <algorithm>
#include <condition_variable>
#include <filesystem>
#include <list>
#include <mutex>
#include <thread>

namespace {

constexpr int kReaders = 3;
constexpr size_t kMostAtOnce = 24 << 20; // the most bytes of pixels that may wait for their textures
constexpr size_t kMostInFrame = 8 << 20;

struct Reading {
    std::string file;
    /// Only the stage's thread may lock this, since a texture must not be destroyed on another thread.
    std::weak_ptr<Texture> texture;
    size_t bytes;
    bool isAhead;
    enum { Waits, IsRead, IsThere } state = Waits;
    Image image;
    bool isOpaque = false;
    std::exception_ptr error;

    void load() noexcept
    {
        try {
            image = Image::load(file);
            isOpaque = image && image.isOpaque();
        } catch (...) {
            image = {};
            error = std::current_exception();
        }
    }
};

class Readers {
public:
    Readers()
    {
        for (std::thread& thread : threads_)
            thread = std::thread([this] { work(); });
    }
    ~Readers()
    {
        {
            const std::lock_guard<std::mutex> lock(mutex_);
            isOver_ = true;
        }
        changed_.notify_all();
        for (std::thread& thread : threads_)
            thread.join();
    }

    void add(Reading reading)
    {
        {
            const std::lock_guard<std::mutex> lock(mutex_);
            readings_.push_back(std::move(reading));
        }
        changed_.notify_all();
    }
    void hurry(const Texture& texture)
    {
        const std::lock_guard<std::mutex> lock(mutex_);
        for (Reading& reading : readings_)
            if (reading.texture.lock().get() == &texture)
                reading.isAhead = false;
    }
    template <class Condition> bool has(Condition condition)
    {
        const std::lock_guard<std::mutex> lock(mutex_);
        return std::any_of(readings_.begin(), readings_.end(), condition);
    }

    std::list<Reading> take(size_t mostBytes)
    {
        std::list<Reading> taken;
        const std::lock_guard<std::mutex> lock(mutex_);
        size_t bytes = 0;
        for (const bool isAhead : {false, true})
            for (auto it = readings_.begin(); it != readings_.end();) {
                const auto next = std::next(it);
                const bool isDue = it->state == Reading::IsThere && it->isAhead == isAhead;
                if (isDue && (taken.empty() || bytes + it->bytes <= mostBytes)) {
                    bytes += it->bytes;
                    taken.splice(taken.end(), readings_, it);
                }
                it = next;
            }
        held_ -= bytes;
        changed_.notify_all();
        return taken;
    }
    void waitForNext()
    {
        std::unique_lock<std::mutex> lock(mutex_);
        changed_.wait(lock, [this] {
            return readings_.empty() || std::any_of(readings_.begin(), readings_.end(), [](const Reading& reading) {
                       return reading.state == Reading::IsThere;
                   });
        });
    }

private:
    void work()
    {
        std::unique_lock<std::mutex> lock(mutex_);
        for (;;) {
            Reading* next = nullptr;
            changed_.wait(lock, [&] { return isOver_ || (next = choose()); });
            if (isOver_)
                return;
            next->state = Reading::IsRead;
            held_ += next->bytes;
            const bool isWanted = !next->texture.expired();
            lock.unlock();
            if (isWanted)
                next->load();
            lock.lock();
            next->state = Reading::IsThere;
            changed_.notify_all();
        }
    }
    Reading* choose()
    {
        for (const bool isAhead : {false, true})
            for (Reading& reading : readings_)
                if (reading.state == Reading::Waits && reading.isAhead == isAhead)
                    return held_ == 0 || held_ + reading.bytes <= kMostAtOnce ? &reading : nullptr;
        return nullptr;
    }

    std::mutex mutex_;
    std::condition_variable changed_;
    std::list<Reading> readings_;
    size_t held_ = 0;
    bool isOver_ = false;
    std::thread threads_[kReaders];
};

Readers& readers()
{
    static Readers readers;
    return readers;
}
bool hasReaders_ = false;

void give(Reading& reading)
{
    if (reading.error)
        reportError(reading.error);
    const TexturePtr texture = reading.texture.lock();
    if (!texture)
        return;
    texture->arrive(std::move(reading.image), reading.isOpaque);
    if (Renderer* renderer = Renderer::current())
        renderer->prepare(*texture);
}

} // namespace

void PictureReader::read(const std::string& file, const TexturePtr& texture, bool isAhead)
{
    // Finds the path here and not in a reader, since the list of folders belongs to the stage's thread.
    const std::string path = std::filesystem::absolute(Files::find(file));
    const size_t bytes = size_t(texture->width()) * texture->height() * 4;
    Reading reading{path, texture, bytes, isAhead};
    if (pace == Pace::AtOnce) {
        reading.load();
        return give(reading);
    }
    hasReaders_ = true;
    readers().add(std::move(reading));
}

void PictureReader::hurry(const Texture& texture)
{
    if (!texture.isThere())
        readers().hurry(texture);
}

bool PictureReader::isAwaited()
{
    return hasReaders_ &&
           readers().has([](const Reading& reading) { return !reading.isAhead && !reading.texture.expired(); });
}

bool PictureReader::isReading()
{
    return hasReaders_ && readers().has([](const Reading&) { return true; });
}

bool PictureReader::takeOver()
{
    if (!hasReaders_ || pace == Pace::Told)
        return false;
    bool isShown = false;
    for (Reading& reading : readers().take(kMostInFrame)) {
        give(reading);
        isShown |= !reading.isAhead;
    }
    return isShown;
}

void PictureReader::finishReading()
{
    while (isReading()) {
        readers().waitForNext();
        for (Reading& reading : readers().take(SIZE_MAX))
            give(reading);
    }
}
