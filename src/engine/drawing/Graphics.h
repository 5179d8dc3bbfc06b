#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <unordered_map>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/FrameBuffer.h"
#include "engine/drawing/Texture.h"
#include "engine/references/Ref.h"

namespace engine {

class Camera;
class Shader;

/// Draws lists with OpenGL ES 3, into a frame buffer of its own.
class Graphics {
public:
    Graphics();
    ~Graphics();

    /// Starts with a black frame. It has `scale` pixels for each pixel of the screen, along each axis.
    void StartFrame(glm::ivec2 size, float scale = 1);
    void Draw(const Camera& camera, DrawList& list);
    /// One step of Draw(), public so that it can be measured.
    static void Upload(std::span<const DrawVertex> vertices, std::span<const uint32_t> indices);
    /// Draws into a part of the frame, over what is there.
    void Draw(const Rect& screenPixels, DrawList& list);
    /// Copies the frame into the window, if there is one.
    void ShowFrame(glm::ivec2 windowSize);

    const FrameBuffer& Frame() const { return frame; }

private:
    struct UploadedTexture {
        Ref<const Texture> texture;
        uint32_t name = 0;
    };

    Rect Scaled(const Rect& pixels) const { return {pixels.min * scale, pixels.size * scale}; }
    void Draw(const DrawList::Batch& batch, const DrawList& list, const Rect& pixels);
    void ForgetCovered(const Rect& pixels);
    void UseMaterial(const Material* material, const DrawList& list);
    void UseTexture(const Texture* texture);
    void ForgetDeadTextures();
    Shader& FindShader(const std::string& name);

    FrameBuffer frame;
    float scale = 1;
    uint32_t vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    Texture white{{1, 1}};
    std::unordered_map<uint64_t, UploadedTexture> textures;  // by the texture's identity
    std::map<std::string, std::unique_ptr<Shader>> shaders;
};

}  // namespace engine
