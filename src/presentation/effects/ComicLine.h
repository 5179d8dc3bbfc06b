#pragma once

namespace quib {

/// The text in a speech bubble of a comic, as seen by the clip that moves the bubble.
class ComicLine {
public:
    /// The comic may type the line now, from its beginning.
    virtual void AllowTyping() = 0;

protected:
    ~ComicLine() = default;
};

}  // namespace quib
