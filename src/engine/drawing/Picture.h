#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// The edges of a picture that keep their size when its middle is stretched.
struct Edges {
    float left = 0, bottom = 0, right = 0, top = 0;
};

/// Red in the lowest byte, premultiplied by alpha, top row first.
struct Pixels {
    explicit Pixels(glm::ivec2 size) : size(size), data(size_t(size.x) * size_t(size.y)) {}

    glm::ivec2 size;
    std::vector<uint32_t> data;
};

/// What a sprite is drawn from. It never changes, so tasks can draw it.
class Picture {
public:
    /// Textures of this size work everywhere.
    static constexpr int maxSideLength = 4096;

    virtual ~Picture() = default;

    /// Throws an exception that says what is wrong with the picture.
    virtual Pixels Draw(glm::ivec2 size) const = 0;

    std::string name;               // for the log
    glm::vec2 size{1};              // in units
    glm::vec2 pivot{0.5f};          // 0 to 1, from the lower left corner
    glm::vec2 corner{0};            // the upper left one in its drawing, in units; y goes down
    Edges border;                   // in units
    float maxPixelsPerUnit = 1e9f;  // higher resolutions show nothing new
};

/// Replaces a picture that can't be read or drawn, so that it catches the eye.
class MissingPicture : public Picture {
public:
    explicit MissingPicture(std::string name);
    Pixels Draw(glm::ivec2 size) const override;
};

/// Both log what is wrong and then return a MissingPicture.
std::shared_ptr<const Picture> ReadSvg(std::string name, std::string text);
std::shared_ptr<const Picture> ReadPng(std::string name, std::string bytes);

}  // namespace engine
