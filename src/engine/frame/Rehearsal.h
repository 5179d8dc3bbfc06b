#pragma once

#include <sys/types.h>

#include <functional>
#include <optional>
#include <string>

namespace engine {

/// What would happen. A copy of the running game, which nobody sees or hears, goes on from here on its own
/// and tells what has come of it:
///
///     rehearsal.emplace([] { EndTurn(); RunFramesUntilItIsOver(); return Outcome(); });
///     ...
///     if (const auto outcome = rehearsal->Answer()) Show(*outcome);
///
/// Nothing that it changes is changed here, nor what the player keeps: it can write into no file. But it
/// could empty, rename or remove one, so whoever does that asks World::IsRehearsal first. All else is as it
/// is here: a pointer that it knows from before means the same. It begins between two frames
/// (World::OnFrameOver), and runs its own.
class Rehearsal {
public:
    explicit Rehearsal(const std::function<std::string()>& play);
    Rehearsal(const Rehearsal&) = delete;
    /// Gives it up if it is still under way.
    ~Rehearsal();

    /// Once, when it is over; empty if it has failed. Without a real clock whoever asks waits for it, so that
    /// every run is the same.
    std::optional<std::string> Answer();

private:
    pid_t copy = -1;
    int end = -1;  // of a pipe
    std::string told;
};

}  // namespace engine
