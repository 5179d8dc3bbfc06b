/*
 * Packs framed pictures into shared pages and keeps their total within a limit. A finished picture
 * passes through Receive, which spreads the work over frames; Add then finds or makes a page,
 * writes the pixels and hands out a slot. The slot gives its area back when it is destroyed, and a
 * page left empty is deleted by the next Add.
 */
#include "engine/drawing/Atlas.h"

#include <algorithm>
#include <glm/ext/vector_int2_sized.hpp>
#include <numeric>
#include <utility>

#include "engine/basics/Time.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Tasks.h"

namespace engine {

static constexpr int rim = 1;

AtlasSlot::AtlasSlot(AtlasPage& page, glm::ivec2 corner, glm::ivec2 size)
    : page(&page), corner(corner), size(size) {
    // The image leaves out the rim and starts at the lower left with a negative height, as v grows
    // downwards. A framed size of 12 x 12 at corner 0, 0 gives the start 1, 11 and the size 10,
    // -10, each divided by the page's size.
    glm::vec2 whole = page.Size(), inner = size - 2 * rim;
    glm::vec2 lowerLeft(corner.x + rim, corner.y + size.y - rim);
    image = {&page, {lowerLeft / whole, glm::vec2(inner.x, -inner.y) / whole}};
}

AtlasSlot::~AtlasSlot() {
    if (page) page->GiveBack(corner, size);
}

Pixels Atlas::AddRim(const Pixels& pixels) {
    Pixels framed(pixels.size + 2 * rim);
    for (int y = 0; y < framed.size.y; ++y) {
        // With 3 rows, the framed rows 0 to 4 read rows 0, 0, 1, 2, 2. The picture must have at
        // least one pixel each way.
        const uint32_t* row = &pixels.data[size_t(std::clamp(y - rim, 0, pixels.size.y - 1)) * pixels.size.x];
        uint32_t* to = &framed.data[size_t(y) * framed.size.x];
        std::copy_n(row, pixels.size.x, to + rim);
        to[0] = row[0];
        to[framed.size.x - 1] = row[pixels.size.x - 1];
    }
    return framed;
}

int64_t Atlas::PixelCount() const {
    return std::accumulate(pages.begin(), pages.end(), int64_t(0),
                           [](int64_t sum, const auto& page) { return sum + page->TakenPixels(); });
}

/// A busy battle has 13 times the pixels of the screen. The limit is only a little higher, so that its
/// pictures are dropped when the next scene needs room.
int64_t Atlas::MaxPixels() const {
    // Counted in pixels: 1920 x 1080 gives 33,177,600, which lies between the two bounds, while
    // 2560 x 1440 would give 58,982,400 and is held to maxPixels.
    constexpr int64_t screens = 16, least = 12 << 20;
    const glm::i64vec2 screen = World::Current().Part<Screen>().Pixels();
    return std::min(maxPixels, std::max(least, screens * screen.x * screen.y));
}

void Atlas::MakeRoom() {
    // Pictures on the screen stay, however many there are.
    for (uint32_t frames : {10000, 2000, 400, 80, 16, 2}) {
        std::erase_if(sprites, [&](const auto& sprite) { return !sprite || !sprite->ForgetImages(frames); });
        // Stopping at three quarters of the limit leaves some space, so that the next pictures
        // don't start this search again at once.
        if (PixelCount() < MaxPixels() / 4 * 3) return;
    }
}

void Atlas::Receive(size_t pixelCount, std::function<void()> take) {
    constexpr size_t mostInFrame = 4 << 20;
    World& world = World::Current();
    if (std::exchange(frame, world.time.Frame()) != world.time.Frame()) pixelsOfFrame = 0;
    // The first picture of a frame passes whatever its size, or one above the limit would be put
    // off forever. After 3 million pixels, another 2 million wait for the next frame.
    if (pixelsOfFrame > 0 && pixelsOfFrame + pixelCount > mostInFrame)
        return world.tasks.CallNextFrame([=, this] { Receive(pixelCount, take); });
    pixelsOfFrame += pixelCount;
    // Counted down only here, so a picture that was put off still counts as awaited.
    --awaitedPictures;
    take();
}

std::unique_ptr<AtlasSlot> Atlas::Add(const Sprite& sprite, Pixels framed) {
    static constexpr int pageSize = 1024;
    // This comes first because it can strike the sprite off the list and leave pages empty. The
    // next two steps enter the sprite again and delete such pages.
    if (PixelCount() > MaxPixels()) MakeRoom();
    if (std::find(sprites.begin(), sprites.end(), &sprite) == sprites.end()) sprites.push_back(&sprite);
    std::erase_if(pages, [](const auto& page) { return page->IsEmpty(); });
    AtlasPage* page = nullptr;
    std::optional<glm::ivec2> corner;
    for (size_t i = 0; i < pages.size() && !corner; ++i) {
        page = pages[i].get();
        corner = page->Take(framed.size);
    }
    if (!corner) {
        // Large pictures get a page of their own.
        bool isLarge = std::max(framed.size.x, framed.size.y) > pageSize / 2;
        // Take can't fail on a new page: it is either exactly as large as the picture or at least
        // twice as wide and high.
        page = pages.emplace_back(new AtlasPage(isLarge ? framed.size : glm::ivec2(pageSize))).get();
        corner = page->Take(framed.size);
    }
    page->Write(*corner, framed.size, std::move(framed.data));
    return std::make_unique<AtlasSlot>(*page, *corner, framed.size);
}

}  // namespace engine
