#pragma once

#include <string>

#include "core/Engine.h"

namespace quib {

/// Collects lines and adds them to the end of a file, beside the frames: when there are several, or the first
/// has waited for some time. A file that has grown too long is left as it is.
class EventFile {
public:
    EventFile(std::string path, int flushAt, double flushInterval)
        : path(std::move(path)), flushAt(flushAt), flushInterval(flushInterval) {}

    void Add(const std::string& line);
    /// A part of each frame.
    void Update();
    /// At once, for the end of the game.
    void Flush();

private:
    static void Append(const std::string& path, const std::string& text);

    const std::string path;
    const int flushAt;
    const double flushInterval;  // seconds

    std::string lines;
    int lineCount = 0;
    double firstAddedAt = 0;
};

}  // namespace quib
