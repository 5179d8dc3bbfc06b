#pragma once

#include <string>

namespace engine {

/// For components with much data of their own, whose mistakes show only when they are at work: they can say
/// where they stand, even when their file has become a part of another one.
///
///     class Score : public Component, public WrittenDown { ... };
class WrittenDown {
public:
    /// "levels/arena.json: Field". Empty for what no file describes.
    std::string writtenAt;

protected:
    ~WrittenDown() = default;
};

}  // namespace engine
