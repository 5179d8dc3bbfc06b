#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace quib {

/// The game's command-line options.
struct CommandLine {
    /// Prints an error and returns null if the arguments are invalid.
    static std::optional<CommandLine> Read(int count, char** arguments);

    static void PrintHelp();

    /// Whether the run has to be reproducible. Time, loading and tasks then advance frame by frame.
    bool IsRepeatable() const { return frames || !tape.empty() || !record.empty(); }

    std::string scene = "scenes/loader.json";
    std::string language;  // language code; empty: the system's language
    std::string home;      // empty: the system's usual folder
    int frames = 0;        // 0: no limit
    std::string shot;
    int every = 0;  // 0: saves only the last frame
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
    /// Finds an option without a value, or returns null.
    bool* FindSwitch(std::string_view option);
    /// Finds an option with a text value, or returns null.
    std::string* FindText(std::string_view option);
};

}  // namespace quib
