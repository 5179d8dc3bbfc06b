/*
 * Keeps drawn glyphs in one texture, so that each look of a glyph is drawn once and then found by
 * its key. Find draws an unknown glyph into a shared picture, and Add copies it to a free place on
 * the page. If there is none, the atlas starts over with an empty page, and glyphs come back as
 * they are asked for.
 */
#include "engine/text/GlyphAtlas.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/text/Font.h"

namespace engine {

constexpr int firstSize = 1024;
constexpr int largestSize = 4096;  // every device that draws at such a density has textures of this size
constexpr int whiteSize = 3;
constexpr int margin = 1;  // empty pixels around each glyph: its neighbours must not shine through

GlyphAtlas::GlyphAtlas() {
    World::Current().OnReadDevices.Subscribe(this, &GlyphAtlas::DropOldPages);
    StartOver(firstSize);
}

// The middle of the white square, 1.5 pixels from the corner, so that smoothing meets only white
// pixels. This relies on StartOver placing the square before anything else.
glm::vec2 GlyphAtlas::White() const {
    return glm::vec2(whiteSize / 2.0f) / glm::vec2(page->Size());
}

size_t GlyphAtlas::KeyHash::operator()(const Key& key) const {
    const GlyphLook& look = key.look;
    uint64_t hash = key.font * 0x9e3779b97f4a7c15;
    hash ^= (uint64_t(look.glyph) << 32 | uint64_t(look.size) << 16 | look.outline);
    hash *= 0xff51afd7ed558ccd;
    hash ^= uint64_t(look.blur) << 8 | look.shift << 2 | look.isThickened << 1 | int(look.isSlanted);
    hash *= 0xc4ceb9fe1a85ec53;
    return hash ^ hash >> 32;
}

const AtlasGlyph& GlyphAtlas::Find(Font* font, const GlyphLook& look) {
    const Key key{font ? font->Id().Key() : 0, look};
    auto known = glyphs.find(key);
    if (known == glyphs.end()) {
        // The box is stored under the same key, so a broken glyph isn't tried again until the
        // atlas starts over.
        if (!font || !font->Draw(look, picture)) DrawMissingGlyph(look, picture);
        return Add(key, picture);
    }
    known->second.lastFrame = World::Current().time.Frame();
    return known->second;
}

const AtlasGlyph& GlyphAtlas::Add(const Key& key, const GlyphPicture& added) {
    const uint32_t frame = World::Current().time.Frame();
    if (added.pixels.empty()) return glyphs[key] = {{}, {}, {}, {}, frame};
    const glm::ivec2 size = added.size + 2 * margin;
    std::optional<glm::ivec2> corner = page->Take(size);
    while (!corner) {
        // The size is worked out first, from the glyphs that StartOver then forgets.
        StartOver(SizeNeeded());
        corner = page->Take(size);
    }

    pixels.assign(size_t(size.x) * size.y, 0);
    // The coverage goes into all four bytes of a pixel: 0x80 becomes 0x80808080.
    for (int y = 0; y < added.size.y; ++y)
        for (int x = 0; x < added.size.x; ++x)
            pixels[size_t(y + margin) * size.x + x + margin] =
                added.pixels[size_t(y) * added.size.x + x] * 0x01010101u;
    page->Write(*corner, size, pixels);

    const glm::vec2 whole(page->Size());
    return glyphs[key] = {glm::vec2(added.topLeft + glm::ivec2(-margin, margin)), glm::vec2(size),
                          glm::vec2(*corner) / whole, glm::vec2(*corner + size) / whole, frame};
}

int GlyphAtlas::SizeNeeded() const {
    const int size = page->Size().x;
    const uint32_t frame = World::Current().time.Frame();
    // The last frame counts as well, because this one may not have asked for all its glyphs yet.
    // On a page of 1024, 350 glyphs of 30 by 30 pixels cover 315000 pixels, just over 0.3 of it,
    // so the next page gets 2048.
    float area = 0;
    for (const auto& [key, glyph] : glyphs)
        if (glyph.lastFrame + 1 >= frame) area += glyph.size.x * glyph.size.y;
    constexpr float mostNeeded = 0.3f;  // some room between glyphs is lost
    return area > mostNeeded * float(size) * float(size) ? std::min(2 * size, largestSize) : size;
}

// The old page lives on until DropOldPages. References from Find and stored texture coordinates
// end here, which the new generation shows.
void GlyphAtlas::StartOver(int size) {
    if (page) oldPages.push_back(std::move(page));
    page = std::make_unique<AtlasPage>(glm::ivec2(size));
    const std::vector<uint32_t> white(whiteSize * whiteSize, ~0u);
    page->Write(*page->Take(glm::ivec2(whiteSize)), glm::ivec2(whiteSize), white);
    glyphs.clear();
    ++generation;
}

}  // namespace engine
