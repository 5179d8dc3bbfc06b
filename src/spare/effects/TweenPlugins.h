#pragma once

#include "engine/objects/Object.h"
#include "tween/Tween.h"

/// Ways to properties that aren't registered. Each is told to one tween, as soon as that is made:
///
///     TweenMaterial::Material(Animate::To(*outline, 0.3f, "thickness", 2.0f));
///     TweenFollow::Follow(Animate::To(spark, 0.5f, "position", glm::vec3(0)), hero);
///     TweenReflection::Reflection(Animate::To(lamp, 1, "brightness", 0.5f));
///
/// If it doesn't fit, the tween fails and says why.
namespace quib {

namespace TweenMaterial {
/// A property of a material by its name there: a number, a vector or a colour.
Tween Material(Tween tween);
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

}  // namespace quib
