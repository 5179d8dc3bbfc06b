/*
 * Builds an OpenGL program around a Shade function and sets its uniforms. Link puts the source
 * between a fixed start and end; if that fails, the constructor links pinkSource instead. OpenGL
 * sets uniforms on the program in use, so Use must come before Set, SetTexture and SetMatrix. Use
 * also clears what Set left behind the last time.
 */
#include "engine/drawing/Shader.h"

#include <epoxy/gl.h>

#include <glm/mat4x4.hpp>
#include <utility>

#include "engine/log/Log.h"

namespace engine {
namespace {

// Everything gets depth 0, so depth can't decide what is in front.
constexpr const char* vertexSource = R"(#version 300 es
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
uniform mat4 toClip;
out vec2 fragmentUv;
out vec4 fragmentColor;
void main() {
    fragmentUv = uv;
    fragmentColor = color;
    gl_Position = vec4((toClip * vec4(position, 1.0)).xy, 0.0, 1.0);
}
)";

// The #line makes the compiler count from the first line of the given source, so that its messages
// fit that text.
constexpr const char* fragmentStart = R"(#version 300 es
precision highp float;
in vec2 fragmentUv;
in vec4 fragmentColor;
uniform sampler2D picture;
out vec4 pixel;
#line 1
)";

constexpr const char* fragmentEnd = R"(
void main() {
    pixel = Shade(picture, fragmentUv, fragmentColor);
}
)";

// Keeps the picture's shape. Multiplying all four channels by alpha makes the pink premultiplied,
// too.
constexpr const char* pinkSource = R"(
vec4 Shade(sampler2D picture, vec2 uv, vec4 tint) {
    return vec4(1.0, 0.0, 1.0, 1.0) * texture(picture, uv).a * tint.a;
}
)";

uint32_t Compile(uint32_t kind, const std::string& source) {
    uint32_t shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    return shader;
}

/// 0, with the reason, if the source has a mistake.
uint32_t Link(const std::string& source, std::string& mistake) {
    uint32_t program = glCreateProgram();
    // Compile doesn't look for mistakes. They make linking fail, which is checked below.
    uint32_t parts[] = {Compile(GL_VERTEX_SHADER, vertexSource),
                        Compile(GL_FRAGMENT_SHADER, fragmentStart + source + fragmentEnd)};
    for (uint32_t part : parts)
        glAttachShader(program, part);
    glLinkProgram(program);
    int isLinked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        char message[1000] = "";
        // The given source is in the fragment shader, so its log is asked first, and the program's
        // only if that is empty.
        glGetShaderInfoLog(parts[1], sizeof(message), nullptr, message);
        if (!message[0]) glGetProgramInfoLog(program, sizeof(message), nullptr, message);
        // Cuts the line breaks at the end. For an empty message, npos + 1 is 0, so nothing is
        // left.
        mistake = std::string_view(message).substr(0, std::string_view(message).find_last_not_of('\n') + 1);
        glDeleteProgram(program);
        program = 0;
    }
    // This only marks shaders that are still attached: they live until their program is deleted.
    for (uint32_t part : parts)
        glDeleteShader(part);
    return program;
}

}  // namespace

static Blending FindBlending(std::string_view source) {
    const std::pair<std::string_view, Blending> all[] = {
        {"#pragma blend nonCovering", Blending::NonCovering},
        {"#pragma blend watched", Blending::Watched},
        {"#pragma blend lessCovered", Blending::LessCovered},
        {"#pragma blend whereCovered", Blending::WhereCovered}};
    for (const auto& [line, blending] : all)
        if (source.find(line) != source.npos) return blending;
    return Blending::Over;
}

Shader::Shader(const std::string& name, const std::string& source) : blending(FindBlending(source)) {
    std::string mistake;
    program = Link(source, mistake);
    if (Check(program != 0, "{0}: {1}", name, mistake)) return;
    // The blending was read from the source that failed, so the pink is blended in the same way.
    program = Link(pinkSource, mistake);
}

Shader::~Shader() {
    glDeleteProgram(program);
}

static void SetUniform(int place, std::span<const float> numbers) {
    if (numbers.size() == 1) glUniform1fv(place, 1, numbers.data());
    if (numbers.size() == 4) glUniform4fv(place, 1, numbers.data());
}

void Shader::Use() {
    static constexpr float nothing[4] = {};
    glUseProgram(program);
    // A program keeps its uniforms between uses. Size 0 marks those that needn't be reset;
    // textures and the matrix never get a size, so they keep their values.
    for (auto& [name, property] : properties)
        SetUniform(property.place, {nothing, std::exchange(property.size, 0)});
}

// Asks OpenGL once for each name and remembers the answer, even the -1 for a name that the program
// lacks, which OpenGL then ignores.
Shader::Property& Shader::Find(const std::string& property) {
    auto [found, isNew] = properties.try_emplace(property);
    if (isNew) found->second.place = glGetUniformLocation(program, property.c_str());
    return found->second;
}

void Shader::Set(const std::string& name, std::span<const float> numbers) {
    Property& property = Find(name);
    property.size = numbers.size();
    SetUniform(property.place, numbers);
}

void Shader::SetTexture(const std::string& property, int unit) {
    glUniform1i(Find(property).place, unit);
}

void Shader::SetMatrix(const glm::mat4& toClip) {
    glUniformMatrix4fv(Find("toClip").place, 1, false, &toClip[0][0]);
}

}  // namespace engine
