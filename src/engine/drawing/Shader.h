#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>

namespace engine {

/// A compiled program. Its source is a function that gives the colour of a pixel, the alpha multiplied in:
///
///     uniform float strength;
///     vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
///         return texture(picture, uv) * tint * strength;
///     }
class Shader {
public:
    /// A mistake is logged with this name, and all that uses the shader is pink.
    Shader(const std::string& name, const std::string& source);
    Shader(const Shader&) = delete;
    ~Shader();

    void Use() const;
    /// Where a uniform is; -1 if there is none, which OpenGL then ignores.
    int Find(const std::string& uniform);

private:
    uint32_t program = 0;
    std::unordered_map<std::string, int> places;
};

}  // namespace engine
