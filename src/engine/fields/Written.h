#pragma once

#include <string>

namespace engine {

/// A field that keeps what a file says there, word for word, to be interpreted later.
struct Written {
    std::string text;   // JSON; empty if the file says nothing
    std::string place;  // "levels/arena.json: Field: GridBlueprint.legend"
};

}  // namespace engine
