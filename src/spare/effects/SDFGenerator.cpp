/*
 * Converts the alpha of a picture into distances from its outline. Generate turns alpha into
 * coverage and its complement, measures a DistanceField for each side that is wanted, and merges
 * the results into bytes. A field first finds the pixels at the edge, then passes them on from
 * neighbour to neighbour in two opposite sweeps. Refining comes last, since it needs the edge
 * pixel that the sweeps have found.
 */
#include "spare/effects/SDFGenerator.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <numbers>
#include <utility>

#include "core/math/Vectors.h"

namespace quib {

namespace {

/// How far the edge is from the middle of a pixel that it covers to this part.
float EdgeDistance(glm::vec2 gradient, float alpha) {
    // The edge runs parallel to the pixel's sides, or its direction is unknown, so the distance is
    // linear: a quarter covered gives 0.25. Negative results mean that the middle lies inside the
    // shape.
    if (gradient.x == 0 || gradient.y == 0) return 0.5f - alpha;
    gradient = glm::abs(glm::normalize(gradient));
    const auto [less, more] = std::minmax({gradient.x, gradient.y});
    // For a gradient of (0.8, 0.6), this is 0.375. There, the corner formula and the linear one
    // below both give 0.1, so the distance has no jump.
    const float corner = 0.5f * less / more;  // what the edge covers while it only cuts off a corner
    if (alpha < corner) return 0.5f * (more + less) - std::sqrt(2 * more * less * alpha);
    if (alpha < 1 - corner) return (0.5f - alpha) * more;
    return std::sqrt(2 * more * less * (1 - alpha)) - 0.5f * (more + less);
}

class DistanceField {
public:
    /// `alphas` are the parts of the pixels that belong to the shape.
    DistanceField(glm::ivec2 size, const std::vector<float>& alphas) : size(size) {
        for (float alpha : alphas)
            field.push_back({alpha});
        // The sweeps only pass on what is known already, so the edges must come first.
        FindEdges();
        Sweep(1);
        Sweep(-1);
    }

    void Refine(float limit) {
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x)
                if (Pixel& pixel = At({x, y}); pixel.distance < limit && pixel.fromEdge != glm::ivec2(0))
                    Refine(pixel, At(glm::ivec2(x, y) - pixel.fromEdge));
    }

    /// Of each pixel from the shape, as a byte that reaches 255 at this distance.
    std::vector<uint8_t> Bytes(float most) const {
        std::vector<uint8_t> bytes;
        // Pixels that are more than half covered can have negative distances, which become 0. With
        // `most` at 3, a distance of 1 becomes 85.
        for (const Pixel& pixel : field)
            bytes.push_back(uint8_t(std::nearbyint(std::clamp(pixel.distance / most, 0.0f, 1.0f) * 255)));
        return bytes;
    }

private:
    struct Pixel {
        float alpha;
        float distance = 0;
        glm::vec2 gradient{0};
        glm::ivec2 fromEdge{0};  // from the nearest pixel at the edge to this one
    };

    Pixel& At(glm::ivec2 place) { return field[size_t(place.y) * size_t(size.x) + size_t(place.x)]; }

    bool Has(glm::ivec2 place) const {
        return place.x >= 0 && place.y >= 0 && place.x < size.x && place.y < size.y;
    }

    void FindEdges() {
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x) {
                Pixel& pixel = At({x, y});
                const bool isEdge = pixel.alpha > 0 && pixel.alpha < 1;
                // Pixels at the border lack some neighbours, so their gradient stays 0 and
                // EdgeDistance treats their edge as straight.
                if (isEdge && x > 0 && y > 0 && x < size.x - 1 && y < size.y - 1)
                    pixel.gradient = GradientAt({x, y});
                // Empty pixels start at a huge distance, which the first edge found in a sweep
                // replaces.
                if (isEdge)
                    pixel.distance = EdgeDistance(pixel.gradient, pixel.alpha);
                else
                    pixel.distance = pixel.alpha > 0 ? 0 : 1e6f;
            }
    }

    // Points to where alpha rises, into the shape. The straight neighbours are closer than the
    // diagonal ones, and so count more, by the root of 2.
    glm::vec2 GradientAt(glm::ivec2 place) {
        const auto change = [&](glm::ivec2 step) { return At(place + step).alpha - At(place - step).alpha; };
        const float rising = change({1, 1}), falling = change({1, -1});
        return Normalized(glm::vec2(rising + falling + std::numbers::sqrt2_v<float> * change({1, 0}),
                                    rising - falling + std::numbers::sqrt2_v<float> * change({0, 1})));
    }

    /// Passes the distances on, row by row: with 1 to the last row, with -1 back to the first.
    void Sweep(int way) {
        const int first = way > 0 ? 0 : size.x - 1, last = size.x - 1 - first;
        // Starts at the second row in its direction, because the comparisons look back at the row
        // before.
        for (int y = way > 0 ? 1 : size.y - 2; y >= 0 && y < size.y; y += way) {
            for (int x = first; x != last + way; x += way)
                for (glm::ivec2 step : {glm::ivec2(1, 0), {1, 1}, {0, 1}, {-1, 1}})
                    Compare({x, y}, -way * step);
            // The pass above only takes over from one side of the row, so this one goes back for
            // the other.
            for (int x = last; x != first - way; x -= way)
                Compare({x, y}, {way, 0});
        }
    }

    /// The neighbour's nearest edge may also be the nearest of this pixel.
    void Compare(glm::ivec2 place, glm::ivec2 toNeighbour) {
        Pixel& pixel = At(place);
        if (pixel.distance <= 0 || !Has(place + toNeighbour)) return;
        // If the left neighbour is (2, 0) from its edge pixel, this pixel is (3, 0) from the same
        // one.
        const glm::ivec2 fromEdge = At(place + toNeighbour).fromEdge - toNeighbour;
        const Pixel& edge = At(place - fromEdge);
        // An empty pixel here means that no edge has reached the neighbour yet, since its fromEdge
        // is still 0 and leads to itself.
        if (&edge == &pixel || edge.alpha <= 0) return;
        // A full pixel can serve as the edge too: one step beside it, the distance is 1 - 0.5 =
        // 0.5.
        const float distance = glm::length(glm::vec2(fromEdge)) + EdgeDistance(fromEdge, edge.alpha);
        if (distance >= pixel.distance) return;
        pixel.distance = distance;
        pixel.fromEdge = fromEdge;
    }

    /// Measures to the nearest point of the edge, not just in the direction of its pixel.
    static void Refine(Pixel& pixel, const Pixel& edge) {
        const glm::vec2 across = edge.gradient, way = pixel.fromEdge;
        if (across == glm::vec2(0)) return;
        const float along = way.y * across.x - way.x * across.y;
        // Leads from the nearest point of the edge line to the middle of the edge pixel, so that
        // adding `way` reaches this pixel. With `across` (-0.8, -0.6), `way` (3, 2) and half
        // coverage, it is (-0.12, 0.16), and the distance becomes 3.6.
        const glm::vec2 point =
            along * glm::vec2(across.y, -across.x) - EdgeDistance(across, edge.alpha) * across;
        // Outside its own pixel, the line says little about the real edge, so the swept distance
        // stays.
        if (std::max(std::abs(point.x), std::abs(point.y)) <= 0.5f) pixel.distance = glm::length(way + point);
    }

    glm::ivec2 size;
    std::vector<Pixel> field;
};

}  // namespace

std::vector<uint8_t> SDFGenerator::Generate(const Pixels& pixels, const SDFSettings& settings) {
    std::vector<float> inside, outside;
    for (uint32_t pixel : pixels.data) {
        const float alpha = float(pixel >> 24) / 255;
        const float width = settings.edgeMaxAlpha - settings.edgeMinAlpha;
        // With limits of 0.2 and 0.6, an alpha of 0.3 becomes 0.25. If both limits are equal, one
        // of the two comparisons always applies, and nothing is divided by 0.
        if (alpha <= settings.edgeMinAlpha)
            inside.push_back(0);
        else
            inside.push_back(alpha >= settings.edgeMaxAlpha ? 1 : (alpha - settings.edgeMinAlpha) / width);
        // Measuring the complement gives the depth within the shape.
        outside.push_back(1 - inside.back());
    }
    const auto measure = [&](const std::vector<float>& alphas, float most) {
        DistanceField field(pixels.size, alphas);
        if (settings.postProcessDistance > 0) field.Refine(settings.postProcessDistance);
        return field.Bytes(most);
    };

    std::vector<uint8_t> depths(pixels.data.size());
    if (settings.maxInside > 0) depths = measure(outside, settings.maxInside);
    if (!(settings.maxOutside > 0)) return depths;
    const std::vector<uint8_t> distances = measure(inside, settings.maxOutside);
    // At most one of the two bytes is usually above 0. A distance of 85 gives 127 - 42 = 85, or
    // 170 if only the outside is measured.
    for (size_t i = 0; i < depths.size(); ++i)
        depths[i] =
            uint8_t(settings.maxInside > 0 ? 127 + (depths[i] - distances[i]) / 2 : 255 - distances[i]);
    return depths;
}

}  // namespace quib
