#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

class SampleSource;

/// Decodes what the voices will soon read. It has its own thread because tasks may be busy with pictures for
/// seconds, and music can't wait.
class BackgroundDecoder {
public:
    using Sources = std::vector<std::shared_ptr<SampleSource>>;

    ~BackgroundDecoder();

    void StartThread();
    bool HasThread() const { return thread.joinable(); }

    /// Sets what to decode from now on.
    void Serve(Sources sources);

private:
    void Work();

    std::thread thread;
    std::mutex mutex;  // guards all that follows
    std::condition_variable hasNews;
    Sources served;
    bool isNew = false;
    bool isClosing = false;
};

}  // namespace engine
