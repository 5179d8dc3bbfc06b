#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/drawing/AtlasPage.h"
#include "engine/frame/World.h"
#include "engine/text/GlyphPicture.h"

namespace engine {

class Font;

/// A glyph in the atlas. Lengths are in pixels, texture coordinates from 0 to 1.
struct AtlasGlyph {
    glm::vec2 topLeft;  // from where the glyph begins on the baseline, y up
    glm::vec2 size;     // 0 for spaces
    glm::vec2 uvMin, uvMax;
    uint32_t lastFrame;
};

/// The pictures of all glyphs on the screen, in one texture. When it is full it starts over, larger if most
/// of them were still needed. So it forgets sizes that are no longer shown.
class GlyphAtlas : public WorldPart {
public:
    GlyphAtlas();

    /// A null font gives the box for a missing character. Valid until the atlas starts over.
    const AtlasGlyph& Find(Font* font, const GlyphLook& look);

    const Texture& Picture() const { return *page; }
    /// A place in the texture that is all white.
    glm::vec2 White() const;
    /// How often it has started over.
    int Generation() const { return generation; }

private:
    struct Key {
        uint64_t font;
        GlyphLook look;
        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        size_t operator()(const Key& key) const;
    };
    const AtlasGlyph& Add(const Key& key, const GlyphPicture& picture);
    void StartOver(int size);
    int SizeNeeded() const;
    void DropOldPages() { oldPages.clear(); }

    std::unique_ptr<AtlasPage> page;
    std::vector<std::unique_ptr<AtlasPage>> oldPages;  // this frame may still draw with them
    std::unordered_map<Key, AtlasGlyph, KeyHash> glyphs;
    GlyphPicture picture;  // kept for its memory, like the next one
    std::vector<uint32_t> pixels;
    int generation = 0;
};

}  // namespace engine
