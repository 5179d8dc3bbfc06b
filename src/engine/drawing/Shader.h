#pragma once

#include <cstdint>
#include <glm/fwd.hpp>
#include <span>
#include <string>
#include <unordered_map>

namespace engine {

/// How something is blended with the picture so far. What is drawn over something `Watched` covers it, which
/// `WhereCovered` can show later. A shader sets this in a line of its own: "#pragma blend watched".
enum class Blending {
    Over,
    NonCovering,   // as Over, but covers nothing
    Watched,       // invisible; what is half watched counts as half covered
    LessCovered,   // invisible; its alpha is subtracted from what is covered
    WhereCovered,  // visible where covered, in plain colours; its opaque parts leave nothing covered
};

/// A compiled program. Its source is a function that returns a pixel's colour, premultiplied by alpha:
///
///     uniform float strength;
///     vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
///         return texture(picture, uv) * tint * strength;
///     }
class Shader {
public:
    /// Mistakes are logged with this name, and everything that uses the shader is pink.
    Shader(const std::string& name, const std::string& source);
    Shader(const Shader&) = delete;
    ~Shader();

    Blending Blend() const { return blending; }

    /// Resets all properties to 0.
    void Use();
    /// Takes one number or four. Ignores properties that the source doesn't have.
    void Set(const std::string& property, std::span<const float> numbers);
    void SetTexture(const std::string& property, int unit);
    void SetMatrix(const glm::mat4& toClip);

private:
    struct Property {
        int place;
        size_t size = 0;  // 0 while it has its initial value
    };

    Property& Find(const std::string& property);

    uint32_t program = 0;
    Blending blending = Blending::Over;
    std::unordered_map<std::string, Property> properties;
};

}  // namespace engine
