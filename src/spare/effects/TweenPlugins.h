#pragma once

#include "engine/objects/Object.h"
#include "tween/Tween.h"

/// Plugins for tweens, applied right after creating them:
///
///     TweenMaterial::Material(Animate::To(*outline, 0.3f, "thickness", 2.0f));
///     TweenFollow::Follow(Animate::To(spark, 0.5f, "position", glm::vec3(0)), hero);
///     TweenReflection::Reflection(Animate::To(lamp, 1, "brightness", 0.5f));
///     TweenSlerp::Slerp(Animate::To(moon, 4, "localPosition", west));
///
/// If a plugin doesn't fit, the tween fails with an error. A group can have one, too, and uses it for those
/// of its tweens that it fits:
///
///     group.Plugin(&TweenSlerp::Loader);
namespace quib {

namespace TweenMaterial {
/// A vector can also hold the placement of a texture: x and y are the scale, z and w the offset.
enum class PropertyType { Undefined, Color, Vector, TextureOffset, TextureScale, Float };

/// Tweens a property of a material. Its type follows from that of the value; for two numbers, that is the
/// offset. Or the property names it: ":TextureScale:picture".
PluginResult Loader(RunningTween& tween, bool isRequired, void*);
PluginLoader CustomLoader(PropertyType type);
Tween Material(Tween tween, PropertyType type = PropertyType::Undefined);
}  // namespace TweenMaterial

namespace TweenRigidbody {
/// Moves an object with a Body, or with a kinematic RigidBody, in physics steps.
PluginResult Loader(RunningTween& tween, bool isRequired, void*);
Tween Rigidbody(Tween tween);
}  // namespace TweenRigidbody

namespace TweenFollow {
/// The end value is a point in the other object's space, and moves with it.
PluginLoader CustomLoader(Object& targetSpace);
Tween Follow(Tween tween, Object& targetSpace);
}  // namespace TweenFollow

namespace TweenReflection {
/// Tweens a described field of a component. The component isn't notified of the changes.
PluginResult Loader(RunningTween& tween, bool isRequired, void*);
Tween Reflection(Tween tween);
}  // namespace TweenReflection

namespace TweenSlerp {
/// Moves along an arc around the origin instead of a straight line.
PluginResult Loader(RunningTween& tween, bool isRequired, void*);
Tween Slerp(Tween tween);
}  // namespace TweenSlerp

}  // namespace quib
