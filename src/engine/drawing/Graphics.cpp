/*
 * Turns draw lists into OpenGL calls. StartFrame() prepares the frame buffer, each Draw() sorts
 * and uploads a list and then draws its batches, and ShowFrame() resolves the frame and copies it
 * to the window. Textures and shaders are created at first use and kept in maps. Colours are
 * premultiplied by alpha throughout, and the scissor test stays on from StartFrame() to
 * ShowFrame(), so clearing affects just the current rectangle.
 */
#include "engine/drawing/Graphics.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstddef>
#include <glm/common.hpp>
#include <glm/mat4x4.hpp>

#include "engine/data/Assets.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Shader.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Texture.h"
#include "engine/frame/World.h"

namespace engine {

static constexpr const char* plainSource = R"(
vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    return texture(picture, uv) * tint;
}
)";

Graphics::Graphics() {
    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    // The vertex array and both buffers stay bound from here on: Upload() and glDrawElements()
    // name no buffer and rely on it.
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    auto describe = [](int number, int count, uint32_t type, bool isFraction, size_t offset) {
        glEnableVertexAttribArray(number);
        glVertexAttribPointer(number, count, type, isFraction, sizeof(DrawVertex),
                              reinterpret_cast<const void*>(offset));
    };
    describe(0, 3, GL_FLOAT, false, offsetof(DrawVertex, position));
    describe(1, 2, GL_FLOAT, false, offsetof(DrawVertex, uv));
    describe(2, 4, GL_UNSIGNED_BYTE, true, offsetof(DrawVertex, color));
    glEnable(GL_BLEND);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    uint32_t opaque = ~0u;
    // One white pixel for batches without a texture, so that the same shaders work and the tint
    // alone gives the colour.
    white.Write({0, 0}, {1, 1}, {opaque});
    // With the empty name taken, FindShader() doesn't look for a file when a batch has no
    // material.
    shaders[""] = std::make_unique<Shader>("plain", plainSource);
}

Graphics::~Graphics() {
    for (const auto& [key, uploaded] : textures)
        glDeleteTextures(1, &uploaded.name);
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    glDeleteVertexArrays(1, &vertexArray);
}

static void Clear(const Color& color) {
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Graphics::StartFrame(glm::ivec2 size, float newScale) {
    ForgetDeadTextures();
    scale = newScale;
    frame.Start(glm::round(glm::vec2(size) * scale));
    // The clear must reach the whole new frame, whatever rectangle was set last.
    glDisable(GL_SCISSOR_TEST);
    Clear({0, 0, 0, 1});
    glEnable(GL_SCISSOR_TEST);
}

void Graphics::ShowFrame(glm::ivec2 windowSize) {
    frame.Finish();
    // A window without an area gets no copy, but the frame is finished and can still be read.
    if (windowSize.x > 0 && windowSize.y > 0) frame.CopyToWindow(windowSize);
}

static void SetScissor(const Rect& pixels) {
    // Both edges are rounded, not the size, so that neighbours meet without a gap: 10.4 to 20.6
    // becomes 10 to 21, and a rectangle that begins at 20.6 begins at 21 too.
    glm::ivec2 min = glm::round(pixels.min), max = glm::round(pixels.Max());
    glScissor(min.x, min.y, std::max(0, max.x - min.x), std::max(0, max.y - min.y));
}

void Graphics::Draw(const Camera& camera, DrawList& list) {
    // An overlay keeps what earlier cameras drew. Others clear their own rectangle first, which
    // the scissor limits.
    if (!camera.isOverlay) {
        SetScissor(Scaled(camera.PixelRect()));
        Clear(camera.background);
    }
    Draw(camera.PixelRect(), list);
}

void Graphics::Draw(const Rect& screenPixels, DrawList& list) {
    const Rect pixels = Scaled(screenPixels);
    glm::ivec2 min = glm::round(pixels.min), max = glm::round(pixels.Max());
    if (max.x <= min.x || max.y <= min.y) return;
    glViewport(min.x, min.y, max.x - min.x, max.y - min.y);
    // Sorting comes before the upload, because the batches it returns point into the index data.
    const auto& batches = list.Sort();
    Upload(list.Vertices(), list.Indices());
    bool isWatched = false;
    for (const DrawList::Batch& batch : batches) {
        Draw(batch, list, pixels);
        isWatched |= batch.material && FindShader(batch.material->shader).Blend() != Blending::Over;
    }
    if (isWatched) ForgetCovered(pixels);
}

/// The frame's own alpha is never shown, so it stores how covered each pixel is. Watched places start at 0,
/// and whatever is drawn over them covers them again.
static void UseBlending(Blending blending) {
    // Only LessCovered subtracts, and only in alpha: what is stored minus what is drawn, so 0.75
    // covered less 0.5 leaves 0.25.
    glBlendEquationSeparate(GL_FUNC_ADD,
                            blending == Blending::LessCovered ? GL_FUNC_REVERSE_SUBTRACT : GL_FUNC_ADD);
    switch (blending) {
        case Blending::Over: return glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        case Blending::NonCovering:
            return glBlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
        // Leaves the colours alone and lowers the stored alpha: where the source is opaque it
        // becomes 0, where it is half transparent it is halved.
        case Blending::Watched: return glBlendFuncSeparate(GL_ZERO, GL_ONE, GL_ZERO, GL_ONE_MINUS_SRC_ALPHA);
        case Blending::LessCovered: return glBlendFuncSeparate(GL_ZERO, GL_ONE, GL_ONE, GL_ONE);
        case Blending::WhereCovered:
            // The stored alpha decides how much of the source shows: at 0.25, a quarter of it is
            // mixed with three quarters of the frame. Alpha then drops as for Watched, so a second
            // layer doesn't show fully in the same place.
            return glBlendFuncSeparate(GL_DST_ALPHA, GL_ONE_MINUS_DST_ALPHA, GL_ZERO, GL_ONE_MINUS_SRC_ALPHA);
    }
}

/// Makes the frame opaque again, or the window would show what is behind it.
void Graphics::ForgetCovered(const Rect& pixels) {
    SetScissor(pixels);
    // Clearing obeys the mask, so the colours survive and only alpha becomes 1. The mask must be
    // opened again, or later drawing would change nothing but alpha.
    glColorMask(false, false, false, true);
    Clear({0, 0, 0, 1});
    glColorMask(true, true, true, true);
}

void Graphics::Upload(std::span<const DrawVertex> vertices, std::span<const uint32_t> indices) {
    glBufferData(GL_ARRAY_BUFFER, ptrdiff_t(vertices.size_bytes()), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, ptrdiff_t(indices.size_bytes()), indices.data(), GL_STREAM_DRAW);
}

void Graphics::Draw(const DrawList::Batch& batch, const DrawList& list, const Rect& pixels) {
    Rect visible = pixels;
    if (batch.isClipped) {
        const DrawView& view = list.View();
        auto toPixels = [&](glm::vec2 point) {
            // From world units to a share of the view, then to pixels: with origin 0 and half size
            // 5, a point at 2.5 is at 0.75, which is pixel 600 of 800. Clamping keeps the clip
            // inside the camera's rectangle.
            glm::vec2 place = (glm::vec2(point - glm::vec2(view.origin)) / view.halfSize + 1.0f) / 2.0f;
            return glm::clamp(pixels.min + place * pixels.size, pixels.min, pixels.Max());
        };
        visible.min = toPixels(batch.clip.min);
        visible.size = toPixels(batch.clip.Max()) - visible.min;
    }
    SetScissor(visible);
    UseMaterial(batch.material, list);
    // Goes to texture unit 0, which UseMaterial() leaves active.
    UseTexture(batch.texture ? batch.texture : &white);
    glDrawElements(GL_TRIANGLES, int(batch.indexCount), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(batch.firstIndex * sizeof(uint32_t)));
}

static glm::mat4 ToClip(const DrawView& view) {
    // Dividing by the half size puts the edges of the view at -1 and 1: with a half width of 8, a
    // point 4 units right of the origin lands at 0.5. Depth is 0 for every point, so the order of
    // drawing decides what is in front.
    glm::vec3 right = view.right / view.halfSize.x, up = view.up / view.halfSize.y;
    auto column = [&](int axis) { return glm::vec4(right[axis], up[axis], 0, 0); };
    return {
        column(0), column(1), column(2), {-glm::dot(view.origin, right), -glm::dot(view.origin, up), 0, 1}};
}

void Graphics::UseMaterial(const Material* material, const DrawList& list) {
    Shader& shader = FindShader(material ? material->shader : "");
    shader.Use();
    shader.SetMatrix(ToClip(list.View()));
    UseBlending(shader.Blend());
    if (!material) return;
    for (const auto& [name, value] : material->floats)
        shader.Set(name, {&value, 1});
    for (const auto& [name, value] : material->vectors)
        shader.Set(name, {&value.x, 4});
    for (const auto& [name, value] : material->colors)
        shader.Set(name, {&value.r, 4});
    int unit = 1;  // 0 is the texture being drawn
    for (const auto& [name, sprite] : material->pictures) {
        const SpriteImage* image = sprite ? sprite->Image(list.PixelsPerUnit()) : nullptr;
        // A picture without an image takes no unit, since the number only goes up below.
        if (!image) continue;
        glActiveTexture(GL_TEXTURE0 + unit);
        UseTexture(image->texture);
        shader.SetTexture(name, unit++);
        shader.Set(name + "Place", {&image->uv.min.x, 4});  // its part of a shared texture
    }
    glActiveTexture(GL_TEXTURE0);
}

Shader& Graphics::FindShader(const std::string& name) {
    // A new name gets an empty slot, filled below. A file that can't be read gives an empty
    // source, and that shader is kept as well, so the file isn't tried again for each batch.
    std::unique_ptr<Shader>& shader = shaders[name];
    if (!shader) {
        std::string path = "shaders/" + name + ".glsl";
        shader = std::make_unique<Shader>(path, World::Current().assets.ReadText(path).value_or(""));
    }
    return *shader;
}

/// Faster than uploading zeros.
static void MakeTransparent(uint32_t texture) {
    int frame = 0;
    // Textures are first used in the middle of a frame, so the buffer being drawn into must be
    // bound again afterwards. The scissor is off just for the clear, which would otherwise miss
    // parts of the texture.
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &frame);
    uint32_t buffer = 0;
    glGenFramebuffers(1, &buffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, buffer);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glDisable(GL_SCISSOR_TEST);
    Clear({0, 0, 0, 0});
    glEnable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, uint32_t(frame));
    glDeleteFramebuffers(1, &buffer);
}

void Graphics::UseTexture(const Texture* texture) {
    // Found by identity, not by address, because a new texture can get the address of a dead one.
    UploadedTexture& uploaded = textures[texture->Id().Key()];
    if (!uploaded.name) {
        uploaded.texture = texture;
        glGenTextures(1, &uploaded.name);
        glBindTexture(GL_TEXTURE_2D, uploaded.name);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture->Size().x, texture->Size().y, 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, nullptr);
        // Storage made without data has undefined contents, and the changes below may cover only
        // parts of it.
        MakeTransparent(uploaded.name);
        for (uint32_t side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
        // The default for shrinking expects mipmaps, and without them the texture would count as
        // incomplete.
        for (uint32_t filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    }
    glBindTexture(GL_TEXTURE_2D, uploaded.name);
    // Changes are taken at each use, so pixels written since the last upload arrive before the
    // draw.
    for (const Texture::Change& change : texture->TakeChanges())
        glTexSubImage2D(GL_TEXTURE_2D, 0, change.corner.x, change.corner.y, change.size.x, change.size.y,
                        GL_RGBA, GL_UNSIGNED_BYTE, change.pixels.data());
}

void Graphics::ForgetDeadTextures() {
    std::erase_if(textures, [](const auto& entry) {
        // The reference turns null when its texture is gone. The OpenGL name outlives it and has
        // to be deleted here.
        if (entry.second.texture) return false;
        glDeleteTextures(1, &entry.second.name);
        return true;
    });
}

}  // namespace engine
