#pragma once

#include "engine/objects/Object.h"
#include "tween/Tween.h"

/// Plugins for tweening properties that aren't registered. Apply them to a tween right after creating it:
///
///     TweenMaterial::Material(Animate::To(*outline, 0.3f, "thickness", 2.0f));
///     TweenFollow::Follow(Animate::To(spark, 0.5f, "position", glm::vec3(0)), hero);
///     TweenReflection::Reflection(Animate::To(lamp, 1, "brightness", 0.5f));
///     TweenSlerp::Slerp(Animate::To(moon, 4, "localPosition", west));
///
/// If a plugin doesn't fit, the tween fails with an error. Several can be combined, in this order.
namespace quib {

namespace TweenMaterial {
/// A vector can also hold the placement of a texture: x and y are the scale, z and w the offset.
enum class PropertyType { Undefined, Color, Vector, TextureOffset, TextureScale, Float };

/// Tweens a property of a material. Undefined derives the type from the value; for two numbers, that is the
/// offset.
Tween Material(Tween tween, PropertyType type = PropertyType::Undefined);
}  // namespace TweenMaterial

namespace TweenRigidbody {
/// Tweens the position or rotation of an object with a Body, in physics steps.
Tween Rigidbody(Tween tween);
}  // namespace TweenRigidbody

namespace TweenFollow {
/// The end value is a point in the other object's space, and moves with it.
Tween Follow(Tween tween, Object& targetSpace);
}  // namespace TweenFollow

namespace TweenReflection {
/// Tweens a described field of a component. The component isn't notified of the changes.
Tween Reflection(Tween tween);
}  // namespace TweenReflection

namespace TweenSlerp {
/// Moves along an arc around the origin instead of a straight line.
Tween Slerp(Tween tween);
}  // namespace TweenSlerp

}  // namespace quib
