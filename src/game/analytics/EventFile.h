#pragma once

#include <memory>
#include <string>

#include "core/Engine.h"

namespace quib {

/// Collects lines and appends them to a file in the background, after `flushAt` lines or `flushInterval`
/// seconds. Stops writing once the file has grown too large.
class EventFile {
public:
    EventFile(std::string path, int flushAt, double flushInterval);

    void Add(const std::string& line);
    /// Call this every frame.
    void Update();
    /// Writes everything before it returns, for the end of the game.
    void Flush();

private:
    struct Disk;

    const int flushAt;
    const double flushInterval;  // seconds

    std::string lines;
    int lineCount = 0;
    double firstAddedAt = 0;
    std::shared_ptr<Disk> disk;
};

}  // namespace quib
