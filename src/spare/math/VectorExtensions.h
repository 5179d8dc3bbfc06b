#pragma once

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/gtc/quaternion.hpp>
#include <limits>
#include <string>
#include <string_view>

#include "core/math/Vectors.h"
#include "engine/basics/Color.h"

/// More functions like those in Vectors.h.
namespace quib {

inline constexpr glm::vec3 NaNVector3{std::numeric_limits<float>::quiet_NaN()};
inline constexpr glm::vec2 NaNVector2{std::numeric_limits<float>::quiet_NaN()};

inline glm::vec2 YZ(glm::vec3 vector) {
    return {vector.y, vector.z};
}
inline glm::vec3 YZ(glm::vec2 vector, float x) {
    return {x, vector.x, vector.y};
}
// Other names for WithX, WithY and WithZ.

template <class Vector>
Vector SetX(const Vector& vector, float x) {
    return WithX(vector, x);
}
template <class Vector>
Vector SetY(const Vector& vector, float y) {
    return WithY(vector, y);
}
inline glm::vec3 SetZ(glm::vec3 vector, float z) {
    return WithZ(vector, z);
}

template <class Vector>
Vector Clamp01(const Vector& vector) {
    return glm::clamp(vector, Vector(0), Vector(1));
}

/// A random number between -value and value.
float Randomize(float value);
/// A random number between 0 and the value.
float RandomizePositive(float value);
/// Multiplies each component by its own random number from 0 to 1.
glm::vec2 RandomizePositive(glm::vec2 vector);
glm::vec3 RandomizePositive(glm::vec3 vector);

/// The format is "1/2/3". Invalid text logs an error and gives NaN.
std::string ToRoundtripString(glm::vec3 vector);
glm::vec3 ParseVector3(std::string_view input);

/// Length and angle; see Polar2, which can do more.
inline glm::vec2 ToPolar(glm::vec2 vector) {
    return {glm::length(vector), std::atan2(vector.y, vector.x)};
}
inline glm::vec2 ToCartesian(glm::vec2 polar) {
    return {polar.x * std::cos(polar.y), polar.x * std::sin(polar.y)};
}
/// Splits a vector into direction and length. The direction of a zero vector is 0.
template <class Vector>
void DirectionAndMagnitude(const Vector& vector, Vector& direction, float& magnitude) {
    direction = Normalized(vector);
    magnitude = glm::length(vector);
}
/// The normal can have any length.
glm::vec3 ProjectOnPlane(glm::vec3 point, glm::vec3 planeNormal, glm::vec3 planeOrigin);
/// The distance from the start to the point's projection on the line.
float DistanceAlongLine(glm::vec2 start, glm::vec2 end, glm::vec2 point);

/// Interpolates to `mid` in the first half of the time, and to `end` in the second.
glm::quat SlerpThrough(const glm::quat& start, const glm::quat& end, const glm::quat& mid, float time);
/// Takes the shorter or the longer way round. Extrapolates beyond both ends.
glm::quat Slerp(glm::quat start, const glm::quat& end, float position, bool shortWay);

inline float Squared(float value) {
    return value * value;
}
/// Smooths a value from 0 to 1 at both ends.
float Ease(float position);
/// Fractal noise from 0 to 1: each octave adds smaller hills.
float LayeredPerlinNoise(float x, float y, int octaves, float falloff);
/// Maps an index to a cell on the outline of a grid. Starts at (0, 0) and goes along the lowest row first.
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
