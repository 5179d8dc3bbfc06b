/*
 * Fills the registry of accessors with the properties of engine classes that a tween can read and
 * write, each under a class, a name and a value type. Where the class has a fitting getter and
 * setter, or a public field, these are registered directly. Small adapter functions cover the
 * rest: properties that live on the transform, rotations given as angles, a material's main color
 * and the single axes of a scroll view. EnableEngineProperties is the entry point and calls the
 * grouped functions for objects, rectangles and graphics.
 */
#include "tween/EngineProperties.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/animation/ClipState.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioOutput.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiText.h"
#include "tween/TweenAccessors.h"

namespace quib {
namespace {

// The two overloads let the templates below reach the transform in the same way from an object and
// from a UI rectangle.
Transform& TransformOf(Object& object) {
    return object.transform;
}
Transform& TransformOf(UiRect& rect) {
    return rect.Owner().transform;
}

/// Offers a property of the transform on its object, or on the object's rectangle.
template <class Target, auto get>
auto OfTransform(Target& target) {
    // The plain auto return type yields a copy, even if the getter returns a reference.
    return (TransformOf(target).*get)();
}
template <class Target, auto set, class Value>
void SetOfTransform(Target& target, Value value) {
    (TransformOf(target).*set)(value);
}
// The value type is taken from the getter's result, so the setter has to accept that same type.
template <class Target, auto get, auto set>
TweenAccessor TransformAccessor(std::string_view property) {
    using Value = std::invoke_result_t<decltype(get), Transform&>;
    return AccessorOf<Target, &OfTransform<Target, get>, &SetOfTransform<Target, set, Value>>(property);
}

// A rotation has several sets of angles, and glm keeps the middle one within 90 degrees either
// way. A turn of 120 degrees around y therefore reads back as about 180, 60, 180, which matters
// when a tween reads its start from here.
glm::vec3 Angles(Object& object) {
    return glm::degrees(glm::eulerAngles(object.transform.WorldRotation()));
}
void SetAngles(Object& object, glm::vec3 degrees) {
    // The quaternion constructor expects radians.
    object.transform.SetWorldRotation(glm::quat(glm::radians(degrees)));
}
glm::vec3 LocalAngles(Object& object) {
    return glm::degrees(glm::eulerAngles(object.transform.LocalRotation()));
}
void SetLocalAngles(Object& object, glm::vec3 degrees) {
    // Unlike in SetAngles, the transform gets the degrees unconverted.
    object.transform.SetLocalAngles(degrees);
}

constexpr std::string_view mainColor = "color";

Color MainColor(Material& material) {
    const Color* color = material.FindColor(mainColor);
    // A material without this color reads as a default Color, so a tween still gets a value to
    // start from.
    return color ? *color : Color();
}
void SetMainColor(Material& material, Color value) {
    material.SetColor(mainColor, value);
}

// Axis 0 is registered as horizontal and axis 1 as vertical.
template <int axis>
float ScrollPosition(ScrollView& view) {
    return view.NormalizedPosition()[axis];
}
template <int axis>
void SetScrollPosition(ScrollView& view, float value) {
    // Names a single axis, so the other one needn't be read and written back.
    view.SetNormalizedPosition(axis, value);
}

template <class Target>
void EnableTurningAndScaling(TweenAccessors& access) {
    access.Enable(
        TransformAccessor<Target, &Transform::LocalRotation, &Transform::SetLocalRotation>("localRotation"));
    access.Enable(TransformAccessor<Target, &Transform::LocalScale, &Transform::SetLocalScale>("localScale"));
}

// The world rotation is offered twice: as a quaternion under "rotation" and in degrees under
// "eulerAngles". The type of the tween's value has to match the one chosen.
void EnableObjects(TweenAccessors& access) {
    EnableTurningAndScaling<Object>(access);
    access.Enable(
        TransformAccessor<Object, &Transform::WorldRotation, &Transform::SetWorldRotation>("rotation"));
    access.Enable(AccessorOf<Object, &Angles, &SetAngles>("eulerAngles"));
    access.Enable(AccessorOf<Object, &LocalAngles, &SetLocalAngles>("localEulerAngles"));
    access.Enable(
        TransformAccessor<Object, &Transform::WorldPosition, &Transform::SetWorldPosition>("position"));
    access.Enable(
        TransformAccessor<Object, &Transform::LocalPosition, &Transform::SetLocalPosition>("localPosition"));
}

// Rectangles are moved through their anchored position; the world and local positions and the
// angles are registered for Object.
void EnableRects(TweenAccessors& access) {
    EnableTurningAndScaling<UiRect>(access);
    access.Enable(
        AccessorOf<UiRect, &UiRect::AnchoredPosition, &UiRect::SetAnchoredPosition>("anchoredPosition"));
    access.Enable(AccessorOf<UiRect, &UiRect::AnchorMin, &UiRect::SetAnchorMin>("anchorMin"));
    access.Enable(AccessorOf<UiRect, &UiRect::AnchorMax, &UiRect::SetAnchorMax>("anchorMax"));
    access.Enable(AccessorOf<UiRect, &UiRect::SizeDelta, &UiRect::SetSizeDelta>("sizeDelta"));
    access.Enable(AccessorOf<UiRect, &UiRect::Pivot, &UiRect::SetPivot>("pivot"));
}

/// Needed for each class, because a tween only looks at the class that it is given.
template <class Graphic>
void EnableColor(TweenAccessors& access) {
    // The getter and setter belong to UiGraphic, so Graphic must be that class or derive from it.
    access.Enable(AccessorOf<Graphic, &UiGraphic::GetColor, &UiGraphic::SetColor>("color"));
}

}  // namespace

void EnableEngineProperties(TweenAccessors& access) {
    EnableObjects(access);
    EnableRects(access);
    EnableColor<UiGraphic>(access);
    EnableColor<UiImage>(access);
    EnableColor<UiText>(access);
    access.Enable(AccessorOf<CanvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha>("alpha"));
    access.Enable(
        AccessorOf<ScrollView, &ScrollPosition<0>, &SetScrollPosition<0>>("horizontalNormalizedPosition"));
    access.Enable(
        AccessorOf<ScrollView, &ScrollPosition<1>, &SetScrollPosition<1>>("verticalNormalizedPosition"));
    // A public field serves as both getter and setter. The name "color" can be used again for
    // other classes, because the lookup includes the target's class.
    access.Enable(AccessorOf<SpriteRenderer, &SpriteRenderer::color, &SpriteRenderer::color>("color"));
    access.Enable(AccessorOf<Material, &MainColor, &SetMainColor>("color"));
    access.Enable(AccessorOf<ClipState, &ClipState::weight, &ClipState::weight>("weight"));
    access.Enable(AccessorOf<AudioOutput, &AudioOutput::Volume, &AudioOutput::SetVolume>("volume"));
}

}  // namespace quib
