/*
 * Turns the bytes of a PNG into a Picture. ReadPng has Decode unpack them and premultiply the
 * pixels once, so that Draw only copies or shrinks them. Draw never enlarges: it returns fewer
 * pixels than asked for if the picture has no more, so callers must go by the size of the result.
 */
#include <png.h>

#include <algorithm>
#include <cmath>

#include "engine/drawing/Picture.h"
#include "engine/log/Log.h"

namespace engine {
namespace {

class PngPicture : public Picture {
public:
    explicit PngPicture(Pixels pixels) : pixels(std::move(pixels)) {}

    glm::ivec2 PixelSize() const { return pixels.size; }
    Pixels Draw(glm::ivec2 size) const override;

private:
    Pixels pixels;
};

/// Which pixels of a picture one pixel of a smaller copy covers along one axis, and how much of the first and
/// last.
struct Cover {
    // Shrinking 5 pixels to 2, place 0 covers 0 to 2.5: pixels 0 to 2 with the parts 1, 1 and 0.5.
    // Place 1 covers 2.5 to 5: pixels 2 to 4 with the parts 0.5, 1 and 1.
    Cover(int place, int small, int large) {
        double from = double(place) * large / small, to = double(place + 1) * large / small;
        first = int(from);
        last = std::min(int(std::ceil(to)), large) - 1;
        whole = to - from;
        firstPart = std::min(first + 1.0, to) - from;
        lastPart = to - last;
    }
    double Part(int at) const { return at == first ? firstPart : at == last ? lastPart : 1; }

    int first, last;
    double whole, firstPart, lastPart;
};

/// Averages what each pixel covers, so that nothing flickers when it is drawn small.
Pixels PngPicture::Draw(glm::ivec2 size) const {
    size = {std::min(size.x, pixels.size.x), std::min(size.y, pixels.size.y)};
    if (size == pixels.size) return pixels;
    Pixels small(size);
    for (int y = 0; y < size.y; ++y) {
        Cover rows(y, size.y, pixels.size.y);
        for (int x = 0; x < size.x; ++x) {
            Cover columns(x, size.x, pixels.size.x);
            double sums[4] = {};
            for (int row = rows.first; row <= rows.last; ++row) {
                for (int column = columns.first; column <= columns.last; ++column) {
                    uint32_t pixel = pixels.data[size_t(row) * pixels.size.x + column];
                    double part = rows.Part(row) * columns.Part(column);
                    for (int i = 0; i < 4; ++i)
                        sums[i] += part * (pixel >> (8 * i) & 255);
                }
            }
            // The sums are divided by the covered area, and 0.5 rounds to the nearest.
            // Premultiplied channels can be averaged one by one, as transparent pixels add no
            // colour.
            uint32_t mean = 0;
            for (int i = 0; i < 4; ++i)
                mean |= uint32_t(sums[i] / (rows.whole * columns.whole) + 0.5) << (8 * i);
            small.data[size_t(y) * size.x + x] = mean;
        }
    }
    return small;
}

// Rounds to the nearest: 200 at alpha 128 becomes (25600 + 127) / 255 = 100. Alpha itself stays.
uint32_t Premultiply(uint32_t pixel) {
    uint32_t alpha = pixel >> 24, result = alpha << 24;
    for (int shift = 0; shift < 24; shift += 8)
        result |= ((pixel >> shift & 255) * alpha + 127) / 255 << shift;
    return result;
}

/// Null, with the reason, if it can't be read.
std::shared_ptr<PngPicture> Decode(const std::string& bytes, std::string& reason) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
        image.format = PNG_FORMAT_RGBA;
        // Checked before memory is set aside for the pixels, as the header already tells the size.
        if (image.width > Picture::maxSideLength || image.height > Picture::maxSideLength) {
            reason = "larger than 4096 pixels";
            png_image_free(&image);
            return nullptr;
        }
        Pixels pixels({int(image.width), int(image.height)});
        // A row stride of 0 means rows without gaps, the top one first, as Pixels keeps them.
        if (png_image_finish_read(&image, nullptr, pixels.data.data(), 0, nullptr)) {
            std::transform(pixels.data.begin(), pixels.data.end(), pixels.data.begin(), Premultiply);
            return std::make_shared<PngPicture>(std::move(pixels));
        }
    }
    reason = image.message;
    png_image_free(&image);
    return nullptr;
}

}  // namespace

std::shared_ptr<const Picture> ReadPng(std::string name, std::string bytes) {
    std::string reason;
    std::shared_ptr<PngPicture> picture = Decode(bytes, reason);
    if (!Check(picture != nullptr, "{0}: {1}", name, reason))
        return std::make_shared<MissingPicture>(std::move(name));
    picture->name = std::move(name);
    picture->maxPixelsPerUnit = 100;
    // 250 x 100 pixels become 2.5 x 1 units.
    picture->size = glm::vec2(picture->PixelSize()) / picture->maxPixelsPerUnit;
    return picture;
}

}  // namespace engine
