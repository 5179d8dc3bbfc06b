/*
 * Helpers for vectors, rotations and smooth values, for random variation, and for passing vectors
 * through text. The random functions draw from the current world's generator, so each call also
 * changes what later draws there return. The others depend on their arguments alone.
 */
#include "spare/math/VectorExtensions.h"

#include <fmt/format.h>

#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/noise.hpp>
#include <numbers>
#include <vector>

#include "engine/basics/Random.h"
#include "engine/basics/ReadNumber.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace quib {

float Randomize(float value) {
    return World::Current().random.Range(-value, value);
}

float RandomizePositive(float value) {
    return World::Current().random.Range(0.0f, value);
}

glm::vec2 RandomizePositive(glm::vec2 vector) {
    engine::Random& random = World::Current().random;
    vector.x *= random.Value();
    vector.y *= random.Value();
    return vector;
}

glm::vec3 RandomizePositive(glm::vec3 vector) {
    const glm::vec2 flat = RandomizePositive(XY(vector));
    return XY(flat, vector.z * World::Current().random.Value());
}

std::string ToRoundtripString(glm::vec3 vector) {
    return fmt::format("{}/{}/{}", vector.x, vector.y, vector.z);
}

glm::vec3 ParseVector3(std::string_view input) {
    // Empty text gives NaN without logging an error, unlike other invalid text.
    if (input.empty()) return NaNVector3;
    std::vector<std::string_view> pieces;
    for (std::string_view rest = input; !rest.empty();) {
        const std::string_view piece = rest.substr(0, rest.find('/'));
        // The last piece has no slash after it, so the length is limited to what is left. Empty
        // pieces are skipped: "/1//2/3/" reads like "1/2/3".
        rest.remove_prefix(std::min(piece.size() + 1, rest.size()));
        if (!piece.empty()) pieces.push_back(piece);
    }
    if (!Check(pieces.size() == 3, "Could not parse vector from clipboard (1, '{0}').", input))
        return NaNVector3;
    glm::vec3 vector;
    for (int i = 0; i < 3; ++i) {
        const std::optional<float> number = ReadNumber<float>(pieces[i]);
        if (!Check(number.has_value(), "Could not parse vector from clipboard (2, '{0}').", input))
            return NaNVector3;
        vector[i] = *number;
    }
    return vector;
}

glm::vec3 ProjectOnPlane(glm::vec3 point, glm::vec3 planeNormal, glm::vec3 planeOrigin) {
    const float square = glm::dot(planeNormal, planeNormal);
    // Dividing by the squared length allows normals of any length. A zero normal defines no plane
    // and leaves the point as it is.
    return square > 0 ? point - planeNormal * glm::dot(planeNormal, point - planeOrigin) / square : point;
}

// Negative for points before the start, and not limited at the end.
float DistanceAlongLine(glm::vec2 start, glm::vec2 end, glm::vec2 point) {
    return glm::dot(point - start, Normalized(end - start));
}

glm::quat SlerpThrough(const glm::quat& start, const glm::quat& end, const glm::quat& mid, float time) {
    if (time <= 0.5f) return glm::slerp(start, mid, std::max(2 * time, 0.0f));
    return glm::slerp(mid, end, std::min(2 * time - 1, 1.0f));
}

glm::quat Slerp(glm::quat start, const glm::quat& end, float position, bool shortWay) {
    float cosine = glm::dot(start, end);
    // A quaternion and its negative are the same rotation, but lead there on different ways: a
    // positive cosine means the shorter one. At 0 both are equally long, so nothing is flipped.
    if (cosine < 0 == shortWay && cosine != 0) {
        start = -start;
        cosine = -cosine;
    }
    const float angle = std::acos(std::clamp(cosine, -1.0f, 1.0f));
    const float sine = std::sin(angle);
    if (sine < 1e-6f) return glm::normalize(end);  // the rotations are equal or opposite
    return glm::normalize(start * (std::sin((1 - position) * angle) / sine) +
                          end * (std::sin(position * angle) / sine));
}

float Ease(float position) {
    return (1 - std::cos(std::numbers::pi_v<float> * std::clamp(position, 0.0f, 1.0f))) / 2;
}

// Dividing by the sum of the weights keeps the range independent of the octaves: three with a
// falloff of 0.5 weigh 1 + 0.5 + 0.25 = 1.75. Fewer than one octave counts as one.
float LayeredPerlinNoise(float x, float y, int octaves, float falloff) {
    float sum = 0, weights = 0, weight = 1, scale = 1;
    for (int i = 0; i < std::max(octaves, 1); ++i) {
        sum += weight * (glm::perlin(glm::vec2(x, y) * scale) + 1) / 2;
        weights += weight;
        weight *= falloff;
        scale *= 2;
    }
    return sum / weights;
}

glm::ivec2 RectOutlineIndexToXY(int width, int height, int index) {
    if (!Check(width > 1, "width needs to be at least 2.") ||
        !Check(height > 1, "height needs to be at least 2."))
        return {0, 0};
    // The four corners belong to two sides each but count once. For 4 by 3 cells this is 10:
    // indices 0 to 2 run along the first row, 3 and 4 up the right side, 5 to 7 back along the
    // last row, and 8 and 9 down the left. Index 10 starts again at (0, 0). The index must not be
    // negative, as the remainder would be too.
    const int count = 2 * width + 2 * height - 4;
    const int i = index % count;
    if (i < width - 1) return {i, 0};
    if (i < width + height - 2) return {width - 1, i - (width - 1)};
    if (i < 2 * width + height - 3) return {2 * width + height - 3 - i, height - 1};
    return {0, count - i};
}

}  // namespace quib
