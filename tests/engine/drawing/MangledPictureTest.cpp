/*
 * Damages one good SVG and one good PNG in many random ways, gives each result to its reader and
 * draws what comes back. A round passes if the pixels fit the size the picture claims, or if
 * drawing throws a runtime_error. Both tests first use the undamaged file, which shows that the
 * damage starts from something the reader accepts.
 */
#include <png.h>

#include <random>

#include "engine/EngineTest.h"
#include "engine/drawing/Picture.h"

namespace engine {
namespace {

/// Damaged and malicious picture files. Run more rounds after changes to the picture readers.
class MangledPictureTest : public EngineTest {
protected:
    static constexpr int rounds = 400;

    /// Cuts, doubles, swaps and overwrites parts of the file.
    std::string Mangle(std::string bytes) {
        // One to four changes. The loop ends early once nothing is left, as Number(0) would divide
        // by zero.
        for (int changes = 1 + Number(4); changes > 0 && !bytes.empty(); --changes) {
            // The part stays within the file: with from = 95 of 100 bytes, length is 0 to 5.
            size_t from = Number(bytes.size()),
                   length = Number(std::min<size_t>(bytes.size() - from, 40) + 1);
            std::string part = bytes.substr(from, length);
            switch (Number(5)) {
                case 0: bytes.resize(from); break;
                case 1: bytes.erase(from, length); break;
                case 2: bytes.insert(Number(bytes.size()), part); break;
                case 3: bytes[from] = char(Number(256)); break;
                // Shifting a 32-bit number by up to 39 places gives sizes and counts far beyond 32
                // bits, and negative ones where the top bit gets set.
                case 4: bytes.insert(from, std::to_string(int64_t(random()) << Number(40))); break;
            }
        }
        return bytes;
    }

    void Draw(std::shared_ptr<const Picture> (*read)(std::string, std::string), const std::string& sound) {
        for (int i = 0; i < rounds; ++i) {
            // This stands outside the try on purpose: a reader has to return a picture for
            // whatever it gets, and an exception from it fails the test.
            std::shared_ptr<const Picture> picture = read("mangled", Mangle(sound));
            try {
                Pixels pixels = picture->Draw({24, 24});
                ASSERT_EQ(pixels.data.size(), size_t(pixels.size.x) * size_t(pixels.size.y));
            } catch (const std::runtime_error&) {
                // rejecting the file is fine
            }
        }
        // Empties the log, because Png afterwards compares all of it with a single message.
        TakeErrors();
    }

private:
    size_t Number(size_t below) { return random() % below; }

    // The fixed seed and a new fixture for each test repeat the same damage in every run, so a
    // failure can be reproduced.
    std::mt19937 random{1};
};

// The definitions refer to each other, the mask to the pattern and the pattern to a gradient. One
// changed letter can thus make a reference lead nowhere or back to itself.
constexpr auto soundSvg = R"SVG(<?xml version="1.0"?>
<svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 0 100 90" data-pivot="40 80" data-border="3" stroke="#2b2440">
  <defs>
    <linearGradient id="g"><stop offset="0" stop-color="#fff"/><stop offset="1" stop-color="#e8505b"/></linearGradient>
    <clipPath id="c"><circle cx="40" cy="40" r="30"/></clipPath>
    <radialGradient id="r" cx=".3" r="2"><stop offset=".5" stop-color="hsl(3 9% 9%)"/></radialGradient>
    <pattern id="p" width=".1" height=".2"><ellipse rx="3" ry="4" fill="url(#r)"/></pattern>
    <mask id="m"><polygon points="0 0 9 80 90 3" fill="url(#p)"/></mask>
    <marker id="a" markerWidth="9" refX="2"><path d="M0 0L9 3"/></marker>
    <g id="ear"><path d="M3 4q5 6 7 8z"/></g>
  </defs>
  <g clip-path="url(#c)" transform="rotate(12 40 40) scale(1.2 .9)" opacity=".8">
    <rect width="80" height="70" rx="9" fill="url(#g)" stroke-width="7" stroke-dasharray="4 2.5"/>
    <path d="M92 196 C40 214 -6 190 4 148 S10 122 44 124 A9 8 0 0 1 42 48 l-3 4h5v-6z" fill="#ffc65c"/>
    <polyline mask="url(#m)" marker-end="url(#a)" points="3 4 8 9 40 50"/><use href="#ear" x="20" y="12"/><image x="5" width="9" height="5" href="a.png"/>
  </g>
</svg>)SVG";

TEST_F(MangledPictureTest, Svg) {
    EXPECT_NO_THROW(ReadSvg("sound", soundSvg)->Draw({24, 24}));
    Draw(&ReadSvg, soundSvg);
}

static std::string MakePng(glm::ivec2 size) {
    Pixels pixels(size);
    for (size_t i = 0; i < pixels.data.size(); ++i)
        pixels.data[i] = uint32_t(i * 2654435761u);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = uint32_t(size.x);
    image.height = uint32_t(size.y);
    image.format = PNG_FORMAT_RGBA;
    // This is an upper bound for the buffer. Writing sets length to the bytes really used, and the
    // rest is cut off below.
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(length, 0);
    EXPECT_TRUE(png_image_write_to_memory(&image, bytes.data(), &length, 0, pixels.data.data(), 0, nullptr));
    bytes.resize(length);
    return bytes;
}

TEST_F(MangledPictureTest, Png) {
    EXPECT_EQ(ReadPng("sound", MakePng({40, 30}))->size, glm::vec2(0.4f, 0.3f));
    Draw(&ReadPng, MakePng({40, 30}));
    ReadPng("wide", MakePng({5000, 1}));
    EXPECT_EQ(TakeErrors(), "wide: larger than 4096 pixels\n");
}

}  // namespace
}  // namespace engine
