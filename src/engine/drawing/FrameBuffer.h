#pragma once

#include "engine/drawing/Picture.h"

namespace engine {

/// Where a frame is drawn, with smooth edges. Pictures are taken from here: a hidden window keeps nothing.
class FrameBuffer {
public:
    FrameBuffer() = default;
    FrameBuffer(const FrameBuffer&) = delete;
    ~FrameBuffer();

    /// From here on, everything is drawn into it.
    void Start(glm::ivec2 size);
    void Finish();

    glm::ivec2 Size() const { return size; }
    void CopyToWindow(glm::ivec2 windowSize) const;
    Pixels Read() const;

private:
    void Make(glm::ivec2 size);
    void Free();

    glm::ivec2 size{0};
    uint32_t smooth = 0, smoothColor = 0;      // several samples a pixel, or the one below
    uint32_t finished = 0, finishedColor = 0;  // one
};

}  // namespace engine
