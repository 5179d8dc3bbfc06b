#pragma once

#include <cstdint>
#include <iosfwd>
#include <string>

#include "engine/references/Tracked.h"

namespace engine {

/// Writes a tape line by line while the game runs, so that even after a crash it shows the way there. The
/// game has to run as it will when the tape is played: with this seed, without threads and without a real
/// clock.
class TapeRecorder : public Tracked {
public:
    TapeRecorder(std::ostream& out, uint64_t seed);
    ~TapeRecorder() override;

private:
    void Record();
    /// Writes `now` if it differs from `last`.
    void Note(std::string& last, std::string now);

    std::ostream& out;
    int frame = 0;
    std::string seconds;
    std::string screen;
    std::string focus = "focus yes";
    std::string paused = "paused no";
};

}  // namespace engine
