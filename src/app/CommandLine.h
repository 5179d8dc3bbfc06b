#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace quib {

/// What the game is told when it starts.
struct CommandLine {
    /// None if it makes no sense, which has been said then.
    static std::optional<CommandLine> Read(int count, char** arguments);

    static void PrintHelp();

    /// Time, loading and tasks then go on frame by frame, so that the next run is the same.
    bool IsRepeatable() const { return frames || !tape.empty() || !record.empty(); }

    std::string scene = "scenes/loader.json";
    std::string language;  // its code; empty: that of the machine
    std::string home;      // empty: where the system keeps such things
    int frames = 0;        // 0: until the player leaves
    std::string shot;
    int every = 0;  // 0: only the last frame is shot
    std::string record;
    std::string tape;
    uint64_t seed = 0;
    bool hasSeed = false;
    glm::ivec2 size{1280, 720};
    bool hasSize = false;
    bool isOffscreen = false;
    bool wantsHelp = false;
    bool wantsVersion = false;
    bool wantsCheats = false;

private:
    /// Finds an option that takes no value. None if it isn't one.
    bool* FindSwitch(std::string_view option);
    /// Finds an option that takes any text.
    std::string* FindText(std::string_view option);
};

}  // namespace quib
