#pragma once

#include <sys/types.h>

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

namespace engine {

/// Finds out what would happen. A copy of the running game, without picture or sound, waits at this moment.
/// For each question, a copy of that copy plays on from there and reports what came of it:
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
/// Creating one takes some milliseconds, asking it none. Questions and answers can have 200 KB each. Nothing
/// that the copy does changes this game or the player's files. Pointers from before the copy mean the same on
/// both sides, even in questions and answers. Create it between two frames (World::OnFrameOver), while no
/// task is running (Tasks::IsAnyRunning). The copy runs its own tasks.
class Rehearsal {
public:
    using Play = std::function<std::string(const std::string& question)>;

    explicit Rehearsal(const Play& play);
    Rehearsal(const Rehearsal&) = delete;
    /// Cancels the question that is still being answered.
    ~Rehearsal();

    /// Replaces the last question if that is still being answered.
    void Ask(const std::string& question);
    /// Returns each answer once, when it is ready. An empty one means that the rehearsal has failed: then
    /// create another. Without a real clock this waits for the answer, so that every run is the same.
    std::optional<std::string> Answer();

private:
    pid_t copy = -1;
    int line = -1;        // the socket to it
    uint32_t number = 0;  // of the last question
    bool isAsked = false;
};

}  // namespace engine
