#pragma once

#include "engine/objects/Object.h"
#include "tween/Tween.h"

/// Ways to properties that aren't registered. Each is told to one tween, as soon as that is made:
///
///     TweenMaterial::Material(Animate::To(*outline, 0.3f, "thickness", 2.0f));
///     TweenFollow::Follow(Animate::To(spark, 0.5f, "position", glm::vec3(0)), hero);
///     TweenReflection::Reflection(Animate::To(lamp, 1, "brightness", 0.5f));
///     TweenSlerp::Slerp(Animate::To(moon, 4, "localPosition", west));
///
/// If it doesn't fit, the tween fails and says why. One tween may have several, in this order.
namespace quib {

namespace TweenMaterial {
/// A vector can also say how a picture lies: x and y are its scale, z and w its offset.
enum class PropertyType { Undefined, Color, Vector, TextureOffset, TextureScale, Float };

/// A property of a material by its name there. Undefined: what its value is, or the offset for one of two
/// numbers.
Tween Material(Tween tween, PropertyType type = PropertyType::Undefined);
}  // namespace TweenMaterial

namespace TweenRigidbody {
/// The place or turn of an object that must have a Body. It moves in steps, as overlaps are looked at.
Tween Rigidbody(Tween tween);
}  // namespace TweenRigidbody

namespace TweenFollow {
/// The end is a point as the other object sees it, and goes with that.
Tween Follow(Tween tween, Object& targetSpace);
}  // namespace TweenFollow

namespace TweenReflection {
/// A described field of a component. The component doesn't hear that it changes.
Tween Reflection(Tween tween);
}  // namespace TweenReflection

namespace TweenSlerp {
/// On an arc around the origin, and not straight through it.
Tween Slerp(Tween tween);
}  // namespace TweenSlerp

}  // namespace quib
