#pragma once

#include <sys/types.h>

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace engine {

/// Finds out what would happen. A copy of the running game, without picture or sound, waits at this moment.
/// For each question, a copy of that copy goes on from there and tells what came of it:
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
/// Making one takes some milliseconds, asking it none; questions and answers can have 200 KB each. Nothing
/// that the copy does changes this game or the player's files. A pointer from before the copy means the same
/// on both sides, also in questions and answers. Make one between two frames (World::OnFrameOver), while no
/// task is under way (Tasks::IsAnyUnderWay); the copy runs its own tasks.
class Rehearsal {
public:
    using Play = std::function<std::string(const std::string& question)>;

    explicit Rehearsal(const Play& play);
    Rehearsal(const Rehearsal&) = delete;
    /// Gives up what is still under way.
    ~Rehearsal();

    /// Replaces the question before, if that is still under way.
    void Ask(const std::string& question);
    /// Comes once, when it is ready; empty if the rehearsal has failed: then make another one. Without a real
    /// clock this waits for it, so that every run is the same.
    std::optional<std::string> Answer();

private:
    pid_t copy = -1;
    int line = -1;        // to it
    uint32_t number = 0;  // of the last question
    bool isAsked = false;
};

}  // namespace engine
