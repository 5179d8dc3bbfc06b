#pragma once

#include <string>

namespace engine {

/// For components with much data of their own, whose mistakes only show while the game runs. They can tell
/// where in a file they were described, even if that file has become a part of another one.
///
///     class Score : public Component, public HasSourceLocation { ... };
class HasSourceLocation {
public:
    /// "levels/arena.json: Field". Empty if the component didn't come from a file.
    std::string sourceLocation;

protected:
    ~HasSourceLocation() = default;
};

}  // namespace engine
