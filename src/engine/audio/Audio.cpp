#include "engine/audio/Audio.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <thread>
#include <utility>
#include <vector>

namespace {

bool openDevice()
{
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        return false;
    // Opening a device that isn't there would make the system's library write lines of its own to the log.
    if (SDL_GetNumAudioDevices(0) == 0) {
        SDL_SetError("no device");
        return false;
    }
    return Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
}

/// The sound device and what it plays. Only the sound thread uses it.
class Mixer {
public:
    Mixer();
    ~Mixer();
    bool open() const { return open_; }

    Mix_Chunk* load(const std::string& path);
    void unload(const std::string& path);
    void play(const std::string& path, bool loop, unsigned frame = 0);
    void stopEffects();
    void releaseEffects();
    void pauseEffects();
    void resumeEffects();

    void playMusic(const std::string& path, bool loop);
    void stopMusic();
    void pauseMusic();
    void resumeMusic();

private:
    void beginMusic(bool loop) const;

    bool open_;
    std::map<std::string, Mix_Chunk*> effects_;
    std::map<std::string, unsigned> begun_; // key: the effect's file; value: the frame in which it last began
    bool holdsEffects_ = false;
    std::vector<std::string> heldLoops_;
    Mix_Music* music_ = nullptr;
    bool holdsMusic_ = false;
    std::optional<bool> heldMusic_; // whether the piece that waits for resumeMusic() loops; nothing if none waits
};

Mixer::Mixer() : open_(openDevice())
{
    constexpr int kMostEffectsAtOnce = 32;
    if (open_)
        Mix_AllocateChannels(kMostEffectsAtOnce);
    else
        logLine("there will be no sound: %s", Mix_GetError());
}

Mixer::~Mixer()
{
    if (open_) {
        releaseEffects();
        stopMusic();
        Mix_CloseAudio();
        Mix_Quit();
    }
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

Mix_Chunk* Mixer::load(const std::string& path)
{
    auto [it, isNew] = effects_.try_emplace(path, nullptr);
    if (isNew && !(it->second = Mix_LoadWAV(path.c_str())))
        logLine("cannot play %s: %s", path.c_str(), Mix_GetError());
    return it->second;
}

void Mixer::unload(const std::string& path)
{
    begun_.erase(path);
    if (auto it = effects_.find(path); it != effects_.end()) {
        Mix_FreeChunk(it->second);
        effects_.erase(it);
    }
}

void Mixer::play(const std::string& path, bool loop, unsigned frame)
{
    Mix_Chunk* effect = load(path);
    if (!effect)
        return;
    if (holdsEffects_) {
        if (loop)
            heldLoops_.push_back(path);
    } else if (loop || std::exchange(begun_[path], frame) != frame) {
        Mix_PlayChannel(-1, effect, loop ? -1 : 0);
    }
}

void Mixer::stopEffects()
{
    heldLoops_.clear();
    begun_.clear();
    Mix_HaltChannel(-1);
}

void Mixer::releaseEffects()
{
    stopEffects();
    for (const auto& [path, effect] : effects_)
        Mix_FreeChunk(effect);
    effects_.clear();
}

void Mixer::pauseEffects()
{
    holdsEffects_ = true;
    Mix_Pause(-1);
}

void Mixer::resumeEffects()
{
    holdsEffects_ = false;
    Mix_Resume(-1);
    for (const std::string& path : std::exchange(heldLoops_, {}))
        play(path, true);
}

void Mixer::playMusic(const std::string& path, bool loop)
{
    stopMusic();
    if (path.empty())
        return;
    music_ = Mix_LoadMUS(path.c_str());
    if (!music_)
        logLine("cannot play %s: %s", path.c_str(), Mix_GetError());
    else if (holdsMusic_)
        heldMusic_ = loop;
    else
        beginMusic(loop);
}

void Mixer::beginMusic(bool loop) const
{
    if (Mix_PlayMusic(music_, loop ? -1 : 1) != 0)
        logLine("cannot play music: %s", Mix_GetError());
}

void Mixer::stopMusic()
{
    heldMusic_.reset();
    Mix_HaltMusic();
    Mix_FreeMusic(music_);
    music_ = nullptr;
}

void Mixer::pauseMusic()
{
    holdsMusic_ = true;
    Mix_PauseMusic();
}

void Mixer::resumeMusic()
{
    holdsMusic_ = false;
    Mix_ResumeMusic();
    if (const std::optional<bool> held = std::exchange(heldMusic_, std::nullopt))
        beginMusic(*held);
}

class SoundThread {
public:
    using Work = std::function<void(Mixer&)>;

    ~SoundThread();
    void add(Work work);

private:
    void run();
    void work();

    std::mutex mutex_;
    std::condition_variable wake_;
    std::vector<Work> waiting_;
    bool ended_ = false;
    std::thread thread_{[this] { run(); }};
};

SoundThread::~SoundThread()
{
    {
        std::lock_guard<std::mutex> lock(mutex_);
        ended_ = true;
    }
    wake_.notify_one();
    thread_.join();
}

void SoundThread::add(Work work)
{
    {
        std::lock_guard<std::mutex> lock(mutex_);
        waiting_.push_back(std::move(work));
    }
    wake_.notify_one();
}

void SoundThread::run()
{
    work();
    SDL_TLSCleanup(); // SDL frees a thread's data by itself only if SDL has started the thread
}

void SoundThread::work()
{
    Mixer mixer;
    std::unique_lock<std::mutex> lock(mutex_);
    while (!ended_) {
        wake_.wait(lock, [this] { return ended_ || !waiting_.empty(); });
        std::vector<Work> due;
        due.swap(waiting_);
        lock.unlock();
        for (const Work& work : due)
            if (mixer.open())
                work(mixer);
        lock.lock();
    }
}

void withMixer(SoundThread::Work work)
{
    static SoundThread thread;
    thread.add(std::move(work));
}

unsigned frame_ = 1;

std::string findSound(const std::string& file)
{
    static std::set<std::string> missing;
    std::string path = Files::find(file);
    if (path.empty() && !file.empty() && missing.insert(file).second)
        logLine("there is no sound %s", file.c_str());
    return path;
}

} // namespace

void Audio::endFrame()
{
    ++frame_;
}

void Audio::play(const std::string& file, bool loop)
{
    if (std::string path = findSound(file); !path.empty())
        withMixer([path, loop, frame = frame_](Mixer& mixer) { mixer.play(path, loop, frame); });
}

void Audio::preload(const std::string& file)
{
    if (std::string path = findSound(file); !path.empty())
        withMixer([path](Mixer& mixer) { mixer.load(path); });
}

void Audio::unload(const std::string& file)
{
    if (std::string path = Files::find(file); !path.empty())
        withMixer([path](Mixer& mixer) { mixer.unload(path); });
}

void Audio::stopEffects()
{
    withMixer([](Mixer& mixer) { mixer.stopEffects(); });
}

void Audio::releaseEffects()
{
    withMixer([](Mixer& mixer) { mixer.releaseEffects(); });
}

void Audio::pauseEffects()
{
    withMixer([](Mixer& mixer) { mixer.pauseEffects(); });
}

void Audio::resumeEffects()
{
    withMixer([](Mixer& mixer) { mixer.resumeEffects(); });
}

void Audio::playMusic(const std::string& file, bool loop)
{
    withMixer([path = findSound(file), loop](Mixer& mixer) { mixer.playMusic(path, loop); });
}

void Audio::stopMusic()
{
    withMixer([](Mixer& mixer) { mixer.stopMusic(); });
}

void Audio::pauseMusic()
{
    withMixer([](Mixer& mixer) { mixer.pauseMusic(); });
}

void Audio::resumeMusic()
{
    withMixer([](Mixer& mixer) { mixer.resumeMusic(); });
}
