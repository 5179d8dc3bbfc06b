#pragma once

namespace quib {

/// The text in a speech bubble of a comic, as seen by the clip that moves the bubble.
class ComicLine {
public:
    /// Types the line, from its beginning.
    virtual void Write() = 0;

protected:
    ~ComicLine() = default;
};

}  // namespace quib
