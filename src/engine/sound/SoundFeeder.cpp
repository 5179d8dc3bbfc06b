/*
 * Keeps sound sources filled, on its own thread or, while there is none, within Serve. Serve
 * leaves its list under `mutex`; Work copies it, fills each source, and sleeps until a new list
 * comes, the feeder closes or 100 ms have passed.
 */
#include "engine/sound/SoundFeeder.h"

#include <chrono>

#include "engine/sound/SampleSource.h"

namespace engine {

SoundFeeder::~SoundFeeder() {
    {
        std::lock_guard lock(mutex);
        isClosing = true;
    }
    hasNews.notify_one();
    if (thread.joinable()) thread.join();
}

void SoundFeeder::StartThread() {
    if (!HasThread()) thread = std::thread([this] { Work(); });
}

void SoundFeeder::Serve(Sources sources) {
    if (!HasThread()) {
        for (const auto& source : sources)
            source->Fill();
        return;
    }
    std::lock_guard lock(mutex);
    if (sources == served) return;
    served = std::move(sources);
    isNew = true;
    hasNews.notify_one();
}

void SoundFeeder::Work() {
    std::unique_lock lock(mutex);
    while (!isClosing) {
        Sources sources = served;
        isNew = false;
        // Decoding is slow, and Serve mustn't wait for it. A list that comes meanwhile sets
        // `isNew`, which ends the wait below at once.
        lock.unlock();
        for (const auto& source : sources)
            source->Fill();
        sources.clear();
        lock.lock();
        // Music is decoded seconds ahead, so the pause may be long.
        hasNews.wait_for(lock, std::chrono::milliseconds(100), [this] { return isNew || isClosing; });
    }
}

}  // namespace engine
