/*
 * Supplies plugins that replace how a tween reads, writes or interpolates its value. The public
 * wrappers pass a loader to With, which enables it on the running tween. The loader checks the
 * target, the property and the value type as far as its plugin needs, and returns either an error
 * or the plugin. Material and field plugins read and write, the body plugin only writes, and those
 * for following and arcs only compute the value in between. The plugins cast and dereference
 * without checking again, so they depend on the loader's checks.
 */
#include "spare/effects/TweenPlugins.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/drawing/Material.h"
#include "engine/physics/Body.h"
#include "options/Texts.h"
#include "spare/data/DirtyFingers.h"
#include "spare/physics/RigidBody.h"
#include "tween/RunningTween.h"
#include "tween/TweenAccessors.h"

namespace quib {
namespace {

using engine::Material;
using Type = TweenMaterial::PropertyType;

// The text is only parsed at run time, so a placeholder without a matching argument throws here
// instead of failing to compile.
template <class... Arguments>
PluginResult Refuse(std::string_view text, const Arguments&... arguments) {
    return PluginResult::Error(fmt::vformat(text, fmt::make_format_args(arguments...)));
}

std::string TypeName(const std::type_info& type) {
    return TweenAccessors::NameOf(type);
}

struct MaterialType {
    const char* name;
    const std::type_info* value;
};
/// In the order of the enumeration.
const MaterialType materialTypes[] = {
    {"Undefined", &typeid(void)},         {"Color", &typeid(Color)},
    {"Vector", &typeid(glm::vec4)},       {"TextureOffset", &typeid(glm::vec2)},
    {"TextureScale", &typeid(glm::vec2)}, {"Float", &typeid(float)},
};

// Reads and writes one material property as the type that LoadMaterial settled on. Both texture
// types work on one half of a vector property.
class MaterialPlugin : public ITweenGetterPlugin, public ITweenSetterPlugin {
public:
    explicit MaterialPlugin(Type type) : type(type) {}

    // An empty string means success. GetValue and SetValue dereference what the Find methods
    // return, so a missing property has to be caught here.
    std::string Initialize(const RunningTween& tween, TweenPluginType) override {
        const Material& material = Of(tween.Target());
        const bool isThere = type == Type::Color   ? material.FindColor(tween.Property()) != nullptr
                             : type == Type::Float ? material.FindFloat(tween.Property()) != nullptr
                                                   : material.FindVector(tween.Property()) != nullptr;
        if (isThere) return {};
        return fmt::format("Property {} not found on Material {}.", tween.Property(), material.Path());
    }

    TweenValue GetValue(const TweenTarget& target, std::string_view property) override {
        const Material& material = Of(target);
        if (type == Type::Color) return *material.FindColor(property);
        if (type == Type::Float) return *material.FindFloat(property);
        const glm::vec4 all = *material.FindVector(property);
        if (type == Type::Vector) return all;
        // With a stored vector of (2, 2, 0.5, 0), the scale is (2, 2) and the offset is (0.5, 0).
        return type == Type::TextureScale ? glm::vec2(all) : glm::vec2(all.z, all.w);
    }

    void SetValue(const TweenTarget& target, std::string_view property, const TweenValue& value) override {
        Material& material = Of(target);
        if (type == Type::Color) return material.SetColor(property, value.As<Color>());
        if (type == Type::Float) return material.SetFloat(property, value.As<float>());
        if (type == Type::Vector) return material.SetVector(property, value.As<glm::vec4>());
        const auto half = value.As<glm::vec2>();
        // Reads the vector again at every write, so that the other half keeps its current value
        // even if a second tween is changing it. Writing the offset (0.1, 0.2) over (2, 2, 0.5, 0)
        // gives (2, 2, 0.1, 0.2).
        const glm::vec4 all = *material.FindVector(property);
        material.SetVector(property, type == Type::TextureScale ? glm::vec4(half, all.z, all.w)
                                                                : glm::vec4(all.x, all.y, half));
    }

private:
    // The cast is unchecked and relies on LoadMaterial having refused targets of other types.
    static Material& Of(const TweenTarget& target) { return *static_cast<Material*>(target.Pointer()); }

    const Type type;
};

// Settles the property type, then checks it against the tween's value type. A type forced by the
// caller skips the search below, including the rule about the underscore and the property's
// options.
PluginResult LoadMaterial(RunningTween& tween, bool isRequired, Type type) {
    if (*tween.Target().Type() != typeid(Material))
        return Refuse("TweenMaterial must be used on a Material, got {0}.", TypeName(*tween.Target().Type()));
    if (type == Type::Undefined) {
        const std::string& options = tween.PropertyOptions();
        if (!isRequired && !tween.Property().starts_with('_'))
            return Refuse("TweenMaterial: Non-required loading needs name to start with an underscore.");
        // Starts after Undefined, so that it can't be chosen by name. Without options the first
        // row with the value's type wins, which for two numbers is TextureOffset, since it stands
        // before TextureScale.
        const auto fitting = std::find_if(std::next(std::begin(materialTypes)), std::end(materialTypes),
                                          [&](const MaterialType& one) {
                                              return options.empty() ? *one.value == tween.ValueType()
                                                                     : EqualsIgnoreCase(one.name, options);
                                          });
        // The row's position becomes the enumeration value, so the table must keep that order. If
        // no row has the value's type, Color is assumed and the check below then refuses it with a
        // message that names both types.
        if (fitting != std::end(materialTypes))
            type = Type(fitting - std::begin(materialTypes));
        else if (options.empty())
            type = Type::Color;
        else
            return Refuse("TweenMaterial: Invalid property type option '{0}'.", options);
    }
    const MaterialType& wanted = materialTypes[int(type)];
    if (*wanted.value != tween.ValueType())
        return Refuse("TweenMaterial: Invalid value type '{0}' for property type {1}.",
                      TypeName(tween.ValueType()), wanted.name);
    return PluginResult::Load(std::make_shared<MaterialPlugin>(type));
}

// Writes world positions and rotations to the target's transform. The loader admits just three
// property names, so the last branch stands for "eulerAngles", whose degrees are turned into
// radians for the quaternion.
class BodyPlugin : public ITweenSetterPlugin {
public:
    void SetValue(const TweenTarget& target, std::string_view property, const TweenValue& value) override {
        Transform& transform = static_cast<Object*>(target.Pointer())->transform;
        if (property == "position")
            transform.SetWorldPosition(value.As<glm::vec3>());
        else if (property == "rotation")
            transform.SetWorldRotation(value.As<glm::quat>());
        else
            transform.SetWorldRotation(glm::quat(glm::radians(value.As<glm::vec3>())));
    }
};

/// Only changes where the value is between start and end.
class WayPlugin : public ITweenArithmeticPlugin {
public:
    // The difference plays no part in ValueAtPosition, which works from start and end alone, so
    // zero will do.
    TweenValue DiffValue(const TweenValue&, const TweenValue&) override { return glm::vec3(0); }
    TweenValue EndValue(const TweenValue& start, const TweenValue& difference) override {
        return start.As<glm::vec3>() + difference.As<glm::vec3>();
    }
    TweenValue ValueAtPosition(const TweenValue& start, const TweenValue& end, const TweenValue&,
                               float position) override {
        // A position of 1.1 counts as 1 and one of -0.1 as 0, so the value doesn't run past either
        // end.
        return At(start.As<glm::vec3>(), end.As<glm::vec3>(), std::clamp(position, 0.0f, 1.0f));
    }

private:
    virtual glm::vec3 At(glm::vec3 start, glm::vec3 end, float position) = 0;
};

class FollowPlugin : public WayPlugin {
public:
    // Needs a living object, which the loader checks. The goal begins at that object's position,
    // in case the object is gone before the first step.
    explicit FollowPlugin(Ref<Object> space) : space(space), goal(space->transform.WorldPosition()) {}

private:
    glm::vec3 At(glm::vec3 start, glm::vec3 end, float position) override {
        // Converted anew at each step, so the path bends towards a moving object. With a start at
        // x = 0 and a position of 0.5, the result is x = 5 while the goal is at 10, and x = 10
        // once it has moved to 20.
        if (space) goal = space->transform.ToWorld(end);
        return glm::mix(start, goal, position);
    }

    const Ref<Object> space;
    glm::vec3 goal;  // stays at the last point if the other object is destroyed
};

// Turns the direction at an even rate while the distance from the origin changes linearly. From
// (2, 0, 0) to (0, 4, 0), a position of 0.5 means an angle of 45 degrees and a distance of 3, so
// about (2.12, 2.12, 0).
class ArcPlugin : public WayPlugin {
    glm::vec3 At(glm::vec3 start, glm::vec3 end, float position) override {
        const float from = glm::length(start), to = glm::length(end);
        // A zero vector has no direction, and normalizing it would divide by zero.
        if (from == 0 || to == 0) return glm::mix(start, end, position);
        const glm::vec3 first = start / from, last = end / to;
        // Rounding can push the product slightly beyond 1, for which acos returns NaN.
        const float cosine = std::clamp(glm::dot(first, last), -1.0f, 1.0f);
        // Opposite vectors don't define an arc, so use one in the plane of the grid.
        const glm::vec3 side = cosine > -0.9999f ? last - cosine * first : glm::vec3(-first.y, first.x, 0);
        const float length = glm::length(side);
        // Happens if both vectors point the same way, or if they are opposite along z, where the
        // substitute above is zero too. There is no direction to turn in, and dividing by this
        // length would spoil the result.
        if (length < 1e-5f) return glm::mix(start, end, position);
        const float angle = std::acos(cosine) * position;
        // The first direction and the normalized side are perpendicular, so their weighted sum has
        // length 1 and the mixed distance alone sets the radius.
        return glm::mix(from, to, position) * (std::cos(angle) * first + std::sin(angle) * side / length);
    }
};

// Bound to one field of one component when it is loaded, so the target and property passed later
// are ignored.
template <class T>
class FieldPlugin : public ITweenGetterPlugin, public ITweenSetterPlugin {
public:
    explicit FieldPlugin(T& field) : field(field) {}

    static std::shared_ptr<ITweenPlugin> Find(Component& component, std::string_view property) {
        T* field = DirtyFingers::FindMember<T>(component, property);
        return field ? std::make_shared<FieldPlugin>(*field) : nullptr;
    }

    TweenValue GetValue(const TweenTarget&, std::string_view) override { return field; }
    void SetValue(const TweenTarget&, std::string_view, const TweenValue& value) override {
        field = value.As<T>();
    }

private:
    T& field;  // the tween checks that its component still exists
};

struct FieldType {
    const std::type_info* type;
    std::shared_ptr<ITweenPlugin> (*find)(Component& component, std::string_view property);
};
// Field types that can be tweened. A field of a type without a row is reported as not found.
const FieldType fieldTypes[] = {
    {&typeid(float), &FieldPlugin<float>::Find},         {&typeid(int), &FieldPlugin<int>::Find},
    {&typeid(Color), &FieldPlugin<Color>::Find},         {&typeid(glm::vec2), &FieldPlugin<glm::vec2>::Find},
    {&typeid(glm::vec3), &FieldPlugin<glm::vec3>::Find}, {&typeid(glm::vec4), &FieldPlugin<glm::vec4>::Find},
};

/// Enables it as required, whatever the tween's group says.
Tween With(Tween tween, PluginLoader loader) {
    // A tween without a running part is returned unchanged.
    if (RunningTween* running = tween.Running()) running->EnablePlugin(std::move(loader), true, true);
    return tween;
}

}  // namespace

PluginResult TweenMaterial::Loader(RunningTween& tween, bool isRequired, void*) {
    return LoadMaterial(tween, isRequired, PropertyType::Undefined);
}

// The lambda captures nothing; the type reaches it through the data pointer instead, and the
// shared pointer keeps that type alive as long as the loader holds it.
PluginLoader TweenMaterial::CustomLoader(PropertyType type) {
    return {[](RunningTween& tween, bool isRequired, void* forced) {
                return LoadMaterial(tween, isRequired, *static_cast<PropertyType*>(forced));
            },
            std::make_shared<PropertyType>(type)};
}

Tween TweenMaterial::Material(Tween tween, PropertyType type) {
    return With(tween, type == PropertyType::Undefined ? PluginLoader(&Loader) : CustomLoader(type));
}

PluginResult TweenRigidbody::Loader(RunningTween& tween, bool, void*) {
    const auto* object = dynamic_cast<const Object*>(tween.Target().Thing());
    if (!object)
        return Refuse("TweenRigidbody: Target needs to be a transform, got {0}.", tween.Target().Name());
    const auto* rigid = object->Get<RigidBody>();
    // If there is a RigidBody, its type alone decides, and a Body is only looked for without one.
    if (rigid ? rigid->type != BodyType::Kinematic : !object->Get<Body>())
        return Refuse("TweenRigidbody: Target needs to have a kinematic rigidbody attached.");
    const std::string& property = tween.Property();
    if (property != "position" && property != "eulerAngles" && property != "rotation")
        return Refuse(
            "TweenRigidbody: Can only used with properties 'position', 'rotation' or 'eulerAngles', got {0}.",
            property);
    return PluginResult::Load(std::make_shared<BodyPlugin>());
}

Tween TweenRigidbody::Rigidbody(Tween tween) {
    return With(tween, &Loader);
}

// Stores a Ref instead of the bare reference, so the loader can notice that the object was
// destroyed before the tween loads.
PluginLoader TweenFollow::CustomLoader(Object& targetSpace) {
    return {[](RunningTween& tween, bool, void* data) {
                const auto& space = *static_cast<Ref<Object>*>(data);
                if (tween.ValueType() != typeid(glm::vec3))
                    return Refuse("TweenFollow: Tween value needs to be Vector3, got {0}.",
                                  TypeName(tween.ValueType()));
                if (!space) return Refuse("TweenFollow: Target space is null.");
                // FollowPlugin converts only the end value, so the value given to the tween has to
                // be its end and not its start.
                if (tween.Method() != TweenMethod::To)
                    return Refuse("TweenFollow: Tween needs to be a To tween.");
                return PluginResult::Load(std::make_shared<FollowPlugin>(space));
            },
            std::make_shared<Ref<Object>>(&targetSpace)};
}

Tween TweenFollow::Follow(Tween tween, Object& targetSpace) {
    return With(tween, CustomLoader(targetSpace));
}

PluginResult TweenReflection::Loader(RunningTween& tween, bool, void*) {
    // The target is only handed out as const, but the plugin has to write to the field. A target
    // that isn't a component gives null and ends at the last error.
    auto* component = dynamic_cast<Component*>(const_cast<Tracked*>(tween.Target().Thing()));
    const std::string& property = tween.Property();
    if (component)
        for (const FieldType& one : fieldTypes) {
            // Tries the rows by field type, not by the tween's type, so that an existing field of
            // another type gets the more precise error. A float tween on an int field passes the
            // float row and is refused at the int row.
            auto plugin = one.find(*component, property);
            if (!plugin) continue;
            if (*one.type == tween.ValueType()) return PluginResult::Load(std::move(plugin));
            return Refuse(
                "Mismatching types: Property type is {0} but tween type is {1} for tween of {2} on {3}.",
                TypeName(*one.type), TypeName(tween.ValueType()), property, tween.Target().Name());
        }
    return Refuse("Property {0} on {1} could not be found.", property, TypeName(*tween.Target().Type()));
}

Tween TweenReflection::Reflection(Tween tween) {
    return With(tween, &Loader);
}

// Quaternions get the tween library's own arithmetic for them, and vectors get the arc. If the
// plugin isn't required, only vectors whose property name ends in "eulerangles" are taken:
// "localEulerAngles" fits in any case, "localPosition" only if required.
PluginResult TweenSlerp::Loader(RunningTween& tween, bool isRequired, void*) {
    static const TweenArithmetic turning = ArithmeticOf<glm::quat>();
    if (tween.ValueType() == typeid(glm::quat))
        return PluginResult::Load(std::make_shared<TweenStaticArithmeticPlugin>(turning));
    static constexpr std::string_view angles = "eulerangles";
    const std::string_view property = tween.Property();
    // The size is compared first because the subtraction is unsigned: for a shorter name it would
    // wrap around and substr would throw.
    const bool areAngles = property.size() >= angles.size() &&
                           EqualsIgnoreCase(property.substr(property.size() - angles.size()), angles);
    if (tween.ValueType() != typeid(glm::vec3) || !(isRequired || areAngles))
        return Refuse("TweenSlerp: Can only slerp Vector3 or Quaternion, got {0}.",
                      TypeName(tween.ValueType()));
    return PluginResult::Load(std::make_shared<ArcPlugin>());
}

Tween TweenSlerp::Slerp(Tween tween) {
    return With(tween, &Loader);
}

}  // namespace quib
