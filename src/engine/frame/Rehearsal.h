#pragma once

#include <sys/types.h>

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace engine {

/// What would happen. A copy of the running game, which nobody sees or hears, waits at this moment. Whenever
/// it is asked, a copy of that goes on from there and tells what has come of it:
///
///     rehearsal.emplace([](const std::string& plan) {
///         Follow(plan);
///         RunFramesUntilItIsOver();
///         return Outcome();
///     });
///     rehearsal->Ask(plan);
///     ...
///     if (const auto outcome = rehearsal->Answer()) Show(*outcome);
///
/// To make one takes some milliseconds, to ask it none; both texts can have 200 KB. Nothing that it changes
/// is changed here, nor what the player keeps. All else is as it is here: a pointer that it knows from before
/// means the same, also in what it is asked and tells. It begins between two frames (World::OnFrameOver)
/// while no task is under way (Tasks::IsAnyUnderWay), and runs its own.
class Rehearsal {
public:
    using Play = std::function<std::string(const std::string& question)>;

    explicit Rehearsal(const Play& play);
    Rehearsal(const Rehearsal&) = delete;
    /// Gives up what is still under way.
    ~Rehearsal();

    /// Who is asked anew forgets what he was asked before.
    void Ask(const std::string& question);
    /// Once, when it is over; empty if it has failed: then make another one. Without a real clock whoever
    /// asks waits for it, so that every run is the same.
    std::optional<std::string> Answer();

private:
    pid_t copy = -1;
    int line = -1;        // to it
    uint32_t number = 0;  // of the last question
    bool isAsked = false;
};

}  // namespace engine
