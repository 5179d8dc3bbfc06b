/*
 * Keeps an off-screen frame: drawing goes into a buffer with several samples per pixel, which is
 * then resolved into one with a single sample for showing or reading. Start() comes first and
 * rebuilds both buffers when the size differs, Finish() resolves, and CopyToWindow() and Read()
 * take what Finish() left. Without multisampling, both names mean the same buffer. All of this
 * needs a current OpenGL context, and so does the destructor.
 */
#include "engine/drawing/FrameBuffer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <string_view>

namespace engine {

FrameBuffer::~FrameBuffer() {
    Free();
}

static uint32_t MakeBuffer(uint32_t& color, glm::ivec2 size, int samples) {
    uint32_t buffer = 0;
    glGenFramebuffers(1, &buffer);
    glBindFramebuffer(GL_FRAMEBUFFER, buffer);
    glGenRenderbuffers(1, &color);
    glBindRenderbuffer(GL_RENDERBUFFER, color);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color);
    return buffer;
}

/// Pictures have smooth edges of their own: several samples only help lines and turned pictures, and cost a
/// machine without a graphics card nearly half its time.
static int SampleCount() {
    const auto* device = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    if (device && std::string_view(device).find("llvmpipe") != std::string_view::npos) return 0;
    int most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    return std::min(most, 4);
}

void FrameBuffer::Make(glm::ivec2 value) {
    Free();
    size = value;
    finished = MakeBuffer(finishedColor, size, 0);
    const int samples = SampleCount();
    smooth = samples > 0 ? MakeBuffer(smoothColor, size, samples) : finished;
}

void FrameBuffer::Free() {
    uint32_t buffers[] = {smooth, finished}, colors[] = {smoothColor, finishedColor};
    glDeleteFramebuffers(2, buffers);
    glDeleteRenderbuffers(2, colors);
    // Make() sets this again only with multisampling. Otherwise the next Free() would delete the
    // old name once more, and OpenGL may have given it to something else by then.
    smoothColor = 0;
}

void FrameBuffer::Start(glm::ivec2 value) {
    if (value != size) Make(value);
    glBindFramebuffer(GL_FRAMEBUFFER, smooth);
}

void FrameBuffer::Finish() {
    // Blits obey the scissor, so the rectangle of the last draw would cut both this copy and the
    // one to the window.
    glDisable(GL_SCISSOR_TEST);
    // Without a graphics card, several frames would pile up in memory.
    if (smooth == finished) return glFinish();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, smooth);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished);
    // Resolving samples needs equal sizes on both sides, so any scaling waits for CopyToWindow().
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void FrameBuffer::CopyToWindow(glm::ivec2 windowSize) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, finished);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, windowSize.x, windowSize.y, GL_COLOR_BUFFER_BIT,
                      size == windowSize ? GL_NEAREST : GL_LINEAR);
}

Pixels FrameBuffer::Read() const {
    Pixels pixels(size);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, finished);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data.data());
    // With 5 rows, 0 and 4 are swapped, then 1 and 3, and row 2 stays.
    for (int y = 0; y < size.y / 2; ++y) {  // OpenGL has the lowest row first
        auto row = [&](int number) { return pixels.data.begin() + ptrdiff_t(number) * size.x; };
        std::swap_ranges(row(y), row(y + 1), row(size.y - 1 - y));
    }
    return pixels;
}

}  // namespace engine
