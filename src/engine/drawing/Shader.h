#pragma once

#include <cstdint>
#include <glm/fwd.hpp>
#include <span>
#include <string>
#include <unordered_map>

namespace engine {

/// How something is laid on the picture so far. Whatever is drawn over what was `watched` covers it, which
/// `whereCovered` can show later. A shader says so in a line of its own: "#pragma blend watched".
enum class Blending {
    Over,
    Airy,          // as Over, but covers nothing
    Watched,       // can't be seen; what is half watched counts as half covered
    LessCovered,   // likewise: takes away what is covered, as far as this is opaque
    WhereCovered,  // in plain colours; what is opaque of it leaves nothing covered
};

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

    Blending Blend() const { return blending; }

    /// Resets all properties to 0.
    void Use();
    /// Takes one number or four. Properties that the source doesn't know are ignored.
    void Set(const std::string& property, std::span<const float> numbers);
    void SetTexture(const std::string& property, int unit);
    void SetMatrix(const glm::mat4& toClip);

private:
    struct Property {
        int place;
        size_t size = 0;  // 0 as long as it has its first value
    };

    Property& Find(const std::string& property);

    uint32_t program = 0;
    Blending blending = Blending::Over;
    std::unordered_map<std::string, Property> properties;
};

}  // namespace engine
