/*
 * Keeps drawings of one picture at several sizes in the atlas. Image looks for the entry whose
 * range holds the wanted size. If there is none, AddDrawing adds one without a place and StartTask
 * has it drawn, while Nearest lends another size or null. In a later frame, TakePixels puts the
 * pixels into the atlas and fills in the place. Separately, a small silhouette is drawn once for
 * IsOpaqueAt and VisibleArea.
 */
#include "engine/drawing/Sprite.h"

#include <algorithm>
#include <cmath>
#include <future>
#include <glm/common.hpp>
#include <limits>
#include <optional>

#include "engine/basics/Time.h"
#include "engine/data/Assets.h"
#include "engine/drawing/Atlas.h"
#include "engine/frame/Tasks.h"
#include "engine/log/Log.h"

namespace engine {

/// The picture at one size, also used for those a little smaller.
struct Sprite::Drawing {
    // Serves sizes greater than `above` and up to `upTo`, which also identifies the entry when its
    // pixels arrive.
    float above, upTo;  // pixels per unit
    uint32_t lastWanted = 0;
    std::unique_ptr<AtlasSlot> place;  // null while it is being drawn
};

/// The alpha of a small drawing of the picture. Figures have one for each pose, so nothing else is kept. A
/// task draws it, or the first caller that can't wait.
struct Sprite::Silhouette {
    struct Shape {
        glm::ivec2 size;
        std::vector<uint8_t> alpha;  // from the top
    };

    std::shared_future<Shape> shape;
    bool isDrawn = false;  // by the task, in an earlier frame
};

template <std::shared_ptr<const Picture> (*read)(std::string, std::string)>
static std::unique_ptr<Sprite> LoadSprite(const std::string& path) {
    std::optional<std::string> bytes = World::Current().assets.ReadText(path);
    return std::make_unique<Sprite>(bytes ? read(path, std::move(*bytes))
                                          : std::make_shared<MissingPicture>(path));
}

REGISTER_LOADER(".svg", &LoadSprite<&ReadSvg>)
REGISTER_LOADER(".png", &LoadSprite<&ReadPng>)

std::unique_ptr<Sprite> Sprite::FromSvg(std::string name, std::string text) {
    return std::make_unique<Sprite>(ReadSvg(std::move(name), std::move(text)));
}

Sprite::Sprite(std::shared_ptr<const Picture> picture) : picture(std::move(picture)) {}
Sprite::~Sprite() = default;

const SpriteImage* Sprite::Image(float pixelsPerUnit) const {
    lastSize = pixelsPerUnit;
    lastFrame = World::Current().time.Frame();
    return FindImage(pixelsPerUnit);
}

float Sprite::LastSize() const {
    // The last frame still counts, as this one may not have asked for an image yet.
    return lastFrame + 1 >= World::Current().time.Frame() ? lastSize : 0;
}

const SpriteImage* Sprite::FindImage(float pixelsPerUnit) const {
    // Catches NaN, too. Ranges begin above 0, so a size of 0 would match none and add a drawing
    // with each call.
    if (!(pixelsPerUnit > 0)) pixelsPerUnit = std::numeric_limits<float>::min();
    for (Drawing& drawing : drawings) {
        if (pixelsPerUnit <= drawing.above || pixelsPerUnit > drawing.upTo) continue;
        drawing.lastWanted = World::Current().time.Frame();
        return drawing.place ? &drawing.place->image : Nearest(pixelsPerUnit);
    }
    AddDrawing(pixelsPerUnit);
    return Nearest(pixelsPerUnit);
}

/// Three steps double the size: a zoom seldom draws again, and nothing is shrunk enough to flicker.
static float SizeOfStep(int step) {
    return std::exp2(float(step) / 3);
}

void Sprite::AddDrawing(float pixelsPerUnit) const {
    float longSide = std::max(picture->size.x, picture->size.y);
    float largest = std::min(picture->maxPixelsPerUnit, (Picture::maxSideLength - 2) / longSide);
    float smallest = std::min(4 / longSide, largest);
    float wanted = std::clamp(pixelsPerUnit, smallest, largest);
    // For 2 x 1 units at 100 pixels a unit, this is 19.93 rounded up to 20. Step 20 is 101.6 and
    // step 19 is 80.6, so the entry serves what lies between them and is drawn at 101.6.
    int step = int(std::ceil(3 * std::log2(wanted)));
    if (wanted > SizeOfStep(step)) ++step;  // the logarithm rounds
    if (wanted <= SizeOfStep(step - 1)) --step;

    Drawing& drawing = drawings.emplace_back();
    // The outermost entries are open-ended, so sizes beyond the limits don't start more tasks. A
    // PNG of 100 pixels a unit that is wanted at 500 is drawn at 100 and serves everything larger.
    drawing.above = SizeOfStep(step - 1) <= smallest ? 0 : SizeOfStep(step - 1);
    drawing.upTo = SizeOfStep(step) >= largest ? std::numeric_limits<float>::infinity() : SizeOfStep(step);
    drawing.lastWanted = World::Current().time.Frame();
    StartTask(std::min(SizeOfStep(step), largest), drawing.upTo);
}

void Sprite::StartTask(float pixelsPerUnit, float upTo) const {
    // Without the 0.01, a product slightly above a whole number would add a pixel.
    glm::ivec2 size = glm::clamp(glm::ivec2(glm::ceil(picture->size * pixelsPerUnit - 0.01f)), 1,
                                 Picture::maxSideLength - 2);
    Tasks& tasks = World::Current().tasks;
    World::Current().Part<Atlas>().AwaitPicture();
    // The task shares the picture, so it can draw even when the sprite is gone. Whether it is gone
    // is checked before the pixels are handed over.
    tasks.Run([&tasks, sprite = Ref<const Sprite>(this), picture = picture, size, upTo] {
        std::string error;
        // Shared, so that the nested lambdas copy only a pointer and the last one can still move
        // the pixels out.
        std::shared_ptr<Pixels> pixels;
        try {
            pixels = std::make_shared<Pixels>(Atlas::AddRim(picture->Draw(size)));
        } catch (const std::exception& exception) {
            error = exception.what();
            pixels = std::make_shared<Pixels>(Atlas::AddRim(MissingPicture(picture->name).Draw(size)));
        }
        tasks.CallNextFrame([=] {
            if (!error.empty()) LogError("{0}: {1}", picture->name, error);
            // Called even if drawing failed or the sprite is gone, to match the AwaitPicture
            // above.
            World::Current().Part<Atlas>().Receive(pixels->data.size(), [=] {
                if (sprite) sprite->TakePixels(upTo, std::move(*pixels));
            });
        });
    });
}

void Sprite::TakePixels(float upTo, Pixels pixels) const {
    ForgetImages(60);
    std::unique_ptr<AtlasSlot> place = World::Current().Part<Atlas>().Add(*this, std::move(pixels));
    // The entry is still there, as ForgetImages keeps those without a place. `upTo` came through
    // the task unchanged, so it can be compared exactly. No two entries share it, and the place
    // can be moved only once.
    for (Drawing& drawing : drawings)
        if (drawing.upTo == upTo) drawing.place = std::move(place);
}

bool Sprite::ForgetImages(uint32_t frames) const {
    uint32_t now = World::Current().time.Frame();
    // With 60 frames, an image last wanted in frame 100 goes in frame 161.
    std::erase_if(drawings,
                  [&](const Drawing& drawing) { return drawing.place && drawing.lastWanted + frames < now; });
    return !drawings.empty();
}

static Pixels DrawSmall(const Picture& picture) {
    constexpr float pixelsPerUnit = 20;
    const glm::ivec2 size = glm::clamp(glm::ivec2(glm::ceil(picture.size * pixelsPerUnit)), 1, 1024);
    try {
        return picture.Draw(size);
    } catch (const std::exception&) {  // logged when it is drawn
        return MissingPicture(picture.name).Draw(size);
    }
}

void Sprite::PrepareHitTest() const {
    if (silhouette) return;
    silhouette = std::make_shared<Silhouette>();
    // Deferred, so it runs in whichever thread waits first, the task or a caller of VisibleArea;
    // the other then waits for the result.
    silhouette->shape = std::async(std::launch::deferred, [picture = picture] {
        const Pixels pixels = DrawSmall(*picture);
        // The size comes from the pixels, as Draw may return fewer than it was asked for.
        Silhouette::Shape shape{pixels.size, std::vector<uint8_t>(pixels.data.size())};
        std::ranges::transform(pixels.data, shape.alpha.begin(),
                               [](uint32_t pixel) { return uint8_t(pixel >> 24); });
        return shape;
    });
    Tasks& tasks = World::Current().tasks;
    tasks.Run([&tasks, kept = silhouette, shape = silhouette->shape] {
        shape.wait();
        tasks.CallNextFrame([=] { kept->isDrawn = true; });
    });
}

bool Sprite::IsOpaqueAt(glm::vec2 place) const {
    PrepareHitTest();
    if (!(place.x >= 0 && place.y >= 0 && place.x <= 1 && place.y <= 1)) return false;
    // Until then the whole rectangle counts, so that a hit test never waits.
    if (!silhouette->isDrawn) return true;
    static constexpr uint8_t solid = 176;  // of 255: glows don't count, as they reach over other things
    const auto& [size, alpha] = silhouette->shape.get();
    // Rows count from the top, so y is flipped. With 40 columns, x = 1 gives 40, which is limited
    // to 39.
    const glm::ivec2 pixel =
        glm::min(glm::ivec2(glm::vec2(place.x, 1 - place.y) * glm::vec2(size)), size - 1);
    return alpha[size_t(pixel.y) * size_t(size.x) + size_t(pixel.x)] >= solid;
}

const Rect& Sprite::VisibleArea() const {
    if (seenArea) return *seenArea;
    PrepareHitTest();
    const auto& [size, alpha] = silhouette->shape.get();
    glm::ivec2 first = size, last(-1);  // counted from the top
    for (int i = 0; i < size.x * size.y; ++i) {
        if (alpha[i] < 128) continue;  // shadows don't count
        const glm::ivec2 pixel(i % size.x, i / size.x);
        first = glm::min(first, pixel);
        last = glm::max(last, pixel);
    }
    // Nothing is opaque enough, so the whole picture counts.
    if (last.x < 0) first = {0, 0}, last = size - 1;
    const glm::vec2 unit = picture->size / glm::vec2(size);
    // Say 40 x 20 pixels show 2 x 1 units with the pivot in the middle, and (10, 5) to (29, 14) is
    // visible. Then low is (10, 5) and seen is (20, 10); at 0.05 units a pixel, the area starts at
    // (-0.5, -0.25) and measures 1 x 0.5.
    const glm::vec2 low(float(first.x), float(size.y - 1 - last.y)), seen(last - first + 1);
    return seenArea.emplace(Rect{low * unit - picture->pivot * picture->size, seen * unit});
}

/// Shown while the right size is being drawn.
const SpriteImage* Sprite::Nearest(float pixelsPerUnit) const {
    Drawing* nearest = nullptr;
    auto distance = [&](const Drawing& drawing) {
        // Adding 1 keeps the logarithm finite for the entry whose `above` is 0.
        return std::abs(std::log2(drawing.above + 1) - std::log2(pixelsPerUnit));
    };
    for (Drawing& drawing : drawings)
        if (drawing.place && (!nearest || distance(drawing) < distance(*nearest))) nearest = &drawing;
    // Lending counts as wanting, so that ForgetImages doesn't drop an image that is still shown.
    if (nearest) nearest->lastWanted = World::Current().time.Frame();
    return nearest ? &nearest->place->image : nullptr;
}

}  // namespace engine
