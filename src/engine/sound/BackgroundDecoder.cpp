/*
 * Fills the sources it is given, on its own thread after StartThread, or else directly in Serve.
 * Work copies the list under the lock but decodes without it, so that Serve needn't wait for the
 * decoding.
 */
#include "engine/sound/BackgroundDecoder.h"

#include <chrono>

#include "engine/sound/SampleSource.h"

namespace engine {

BackgroundDecoder::~BackgroundDecoder() {
    {
        // Without the lock, the change could fall between the thread's check and its wait, and the
        // wake-up would be lost.
        std::lock_guard lock(mutex);
        isClosing = true;
    }
    hasNews.notify_one();
    if (thread.joinable()) thread.join();
}

void BackgroundDecoder::StartThread() {
    if (!HasThread()) thread = std::thread([this] { Work(); });
}

void BackgroundDecoder::Serve(Sources sources) {
    if (!HasThread()) {
        for (const auto& source : sources)
            source->Fill();
        return;
    }
    std::lock_guard lock(mutex);
    // The thread fills the same list again by itself after each pause.
    if (sources == served) return;
    served = std::move(sources);
    isNew = true;
    hasNews.notify_one();
}

void BackgroundDecoder::Work() {
    std::unique_lock lock(mutex);
    while (!isClosing) {
        Sources sources = served;
        isNew = false;
        lock.unlock();
        for (const auto& source : sources)
            source->Fill();
        // Lets go of the sources before the pause, so that this copy doesn't keep dropped ones
        // alive.
        sources.clear();
        lock.lock();
        // Music is decoded seconds ahead, so the pause may be long.
        hasNews.wait_for(lock, std::chrono::milliseconds(100), [this] { return isNew || isClosing; });
    }
}

}  // namespace engine
