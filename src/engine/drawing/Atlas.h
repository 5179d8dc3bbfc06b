#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/drawing/AtlasPage.h"
#include "engine/drawing/Sprite.h"
#include "engine/frame/World.h"

namespace engine {

/// A picture's place in a page, which is free again when this is destroyed.
class AtlasSlot {
public:
    AtlasSlot(AtlasPage& page, glm::ivec2 corner, glm::ivec2 size);
    AtlasSlot(const AtlasSlot&) = delete;
    ~AtlasSlot();

    SpriteImage image;

private:
    Ref<AtlasPage> page;
    glm::ivec2 corner, size;
};

/// Packs the pictures of all sprites into few textures. When they fill too much memory, those that weren't
/// drawn for the longest time are dropped, and drawn again when needed.
class Atlas : public WorldPart {
public:
    /// Repeats a picture's outermost pixels around it, so that its edges don't mix with its neighbours.
    /// Called by tasks.
    static Pixels AddRim(const Pixels& pixels);
    std::unique_ptr<AtlasSlot> Add(const Sprite& sprite, Pixels framed);

    /// Called by a sprite when a task begins to draw for it.
    void AwaitPicture() { ++awaitedPictures; }
    /// Called when that picture is ready. `take` is called in this frame or a later one: several large
    /// pictures at once would hold up the frame in which they go to the graphics card.
    void Receive(size_t pixelCount, std::function<void()> take);
    bool IsAwaitingPictures() const { return awaitedPictures > 0; }

    /// A limit that holds however large the screen is.
    void SetMaxPixels(int64_t value) { maxPixels = value; }
    int64_t PixelCount() const;

private:
    int64_t MaxPixels() const;
    void MakeRoom();

    int64_t maxPixels = 48 << 20;  // four bytes each
    int awaitedPictures = 0;
    uint32_t frame = 0;                      // the last one in which a picture was taken
    size_t pixelsOfFrame = 0;                // taken in that frame
    std::vector<Ref<const Sprite>> sprites;  // with images
    std::vector<std::unique_ptr<AtlasPage>> pages;
};

}  // namespace engine
