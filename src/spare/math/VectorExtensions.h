#pragma once

#include <algorithm>
#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>
#include <limits>
#include <string>
#include <string_view>

#include "core/math/Vectors.h"
#include "engine/basics/Color.h"

/// More functions like those in Vectors.h. The game needs none of them.
namespace quib {

inline constexpr glm::vec3 NaNVector3{std::numeric_limits<float>::quiet_NaN()};
inline constexpr glm::vec2 NaNVector2{std::numeric_limits<float>::quiet_NaN()};

inline glm::vec2 YZ(glm::vec3 vector) {
    return {vector.y, vector.z};
}
inline glm::vec3 YZ(glm::vec2 vector, float x) {
    return {x, vector.x, vector.y};
}
template <class Vector>
Vector Clamp01(const Vector& vector) {
    return glm::clamp(vector, Vector(0), Vector(1));
}

/// Each number times one of its own, by chance from 0 to 1.
glm::vec2 RandomizePositive(glm::vec2 vector);
glm::vec3 RandomizePositive(glm::vec3 vector);

/// "1/2/3", and back to the same vector. From what is no such text come no numbers, and an error.
std::string ToRoundtripString(glm::vec3 vector);
glm::vec3 ParseVector3(std::string_view input);

/// A vector is its length times its direction, which is 0 if it has none.
template <class Vector>
void DirectionAndMagnitude(const Vector& vector, Vector& direction, float& magnitude) {
    direction = Normalized(vector);
    magnitude = glm::length(vector);
}
/// The normal may have any length.
glm::vec3 ProjectOnPlane(glm::vec3 point, glm::vec3 planeNormal, glm::vec3 planeOrigin);
/// How far from the start the point lies, measured along the line.
float DistanceAlongLine(glm::vec2 start, glm::vec2 end, glm::vec2 point);

/// First to the middle one, then on from there.
glm::quat SlerpThrough(const glm::quat& start, const glm::quat& end, const glm::quat& mid, float time);
/// The short way round, or the long one. Goes on beyond both ends.
glm::quat Slerp(glm::quat start, const glm::quat& end, float position, bool shortWay);

/// 0 to 1, slowly at both ends.
float Ease(float position);
/// Goes from 0 to 1: hills, with smaller ones on them for each octave.
float LayeredPerlinNoise(float x, float y, int octaves, float falloff);
/// The cells along the edges of a grid, one after the other from (0, 0), along the lowest row first.
glm::ivec2 RectOutlineIndexToXY(int width, int height, int index);

inline Color WithR(Color color, float value) {
    color.r = value;
    return color;
}
inline Color WithG(Color color, float value) {
    color.g = value;
    return color;
}
inline Color WithB(Color color, float value) {
    color.b = value;
    return color;
}

}  // namespace quib
