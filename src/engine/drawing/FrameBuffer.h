#pragma once

#include "engine/drawing/Picture.h"

namespace engine {

/// Where a frame is drawn, with smooth edges. Screenshots are read from here, because a hidden window keeps
/// nothing.
class FrameBuffer {
public:
    FrameBuffer() = default;
    FrameBuffer(const FrameBuffer&) = delete;
    ~FrameBuffer();

    /// From now on everything is drawn into this buffer.
    void Start(glm::ivec2 size);
    void Finish();

    glm::ivec2 Size() const { return size; }
    void CopyToWindow(glm::ivec2 windowSize) const;
    Pixels Read() const;

private:
    void Make(glm::ivec2 size);
    void Free();

    glm::ivec2 size{0};
    uint32_t smooth = 0, smoothColor = 0;      // several samples per pixel, or the buffer below
    uint32_t finished = 0, finishedColor = 0;  // one sample per pixel
};

}  // namespace engine
