#include "engine/frame/World.h"
#include "story/script/RandomPlay.h"
#include "story/script/ScriptReader.h"

/// Plays any bytes as a script, with random answers. See `story-script-fuzz` in CMakeLists.txt.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    static engine::World world;
    std::mt19937 random{uint32_t(size)};
    std::vector<std::string> mistakes;
    quib::PlayRandomly(quib::ReadScript("fuzz", {reinterpret_cast<const char*>(data), size}, mistakes),
                       random);
    return 0;
}
