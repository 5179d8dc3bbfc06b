#pragma once

#include <string>

namespace engine {

/// A field's JSON, kept as it is in the file to be interpreted later.
struct RawJson {
    std::string text;   // empty if the file doesn't set the field
    std::string place;  // "levels/arena.json: Field: GridBlueprint.legend"
};

}  // namespace engine
