#include "spare/effects/TweenPlugins.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <stdexcept>

#include "engine/drawing/Material.h"
#include "engine/physics/Body.h"
#include "spare/data/DirtyFingers.h"
#include "tween/TweenAccessors.h"
#include "tween/TweenEngine.h"

namespace quib {
namespace {

template <class... Arguments>
[[noreturn]] void Refuse(std::string_view text, const Arguments&... arguments) {
    throw std::invalid_argument(fmt::vformat(text, fmt::make_format_args(arguments...)));
}

/// Throws if the property has no accessor for the plugin to wrap.
void ExpectWay(const TweenPlugin& way, const TweenTarget& target, std::string_view property,
               const std::type_info& value) {
    if (!way.accessor.read)
        Refuse("{0}: No accessor registered for property {1} ({2}).", target.Name(), property,
               TweenAccessors::NameOf(value));
}

struct MaterialProperty {
    template <class T, auto find, auto set>
    static TweenPlugin Way(engine::Material& material, std::string_view name) {
        return Way<&MaterialProperty::Get<T, find>, &MaterialProperty::Set<T, set>, find>(material, name);
    }
    template <auto get, auto set, auto find>
    static TweenPlugin Way(engine::Material& material, std::string_view name) {
        if (!(material.*find)(name)) Refuse("Property {0} not found on Material {1}.", name, material.Path());
        return {AccessorOf<MaterialProperty, get, set>(name),
                std::make_shared<MaterialProperty>(MaterialProperty{material, std::string(name)})};
    }
    template <class T, auto find>
    T Get() const {
        return *(material.*find)(name);
    }
    template <class T, auto set>
    void Set(T value) {
        (material.*set)(name, value);
    }
    template <int first>
    glm::vec2 GetHalf() const {
        const glm::vec4& all = *material.FindVector(name);
        return {all[first], all[first + 1]};
    }
    template <int first>
    void SetHalf(glm::vec2 value) {
        glm::vec4 all = *material.FindVector(name);
        all[first] = value.x;
        all[first + 1] = value.y;
        material.SetVector(name, all);
    }

    engine::Material& material;  // the tween checks that it still exists
    std::string name;
};

struct MaterialType {
    TweenMaterial::PropertyType type;
    const std::type_info* value;
    TweenPlugin (*way)(engine::Material& material, std::string_view name);
};
using engine::Material;
const MaterialType materialTypes[] = {
    {TweenMaterial::PropertyType::Color, &typeid(Color),
     &MaterialProperty::Way<Color, &Material::FindColor, &Material::SetColor>},
    {TweenMaterial::PropertyType::Vector, &typeid(glm::vec4),
     &MaterialProperty::Way<glm::vec4, &Material::FindVector, &Material::SetVector>},
    {TweenMaterial::PropertyType::Float, &typeid(float),
     &MaterialProperty::Way<float, &Material::FindFloat, &Material::SetFloat>},
    {TweenMaterial::PropertyType::TextureOffset, &typeid(glm::vec2),
     &MaterialProperty::Way<&MaterialProperty::GetHalf<2>, &MaterialProperty::SetHalf<2>,
                            &Material::FindVector>},
    {TweenMaterial::PropertyType::TextureScale, &typeid(glm::vec2),
     &MaterialProperty::Way<&MaterialProperty::GetHalf<0>, &MaterialProperty::SetHalf<0>,
                            &Material::FindVector>},
};

void LoadMaterial(TweenMaterial::PropertyType type, TweenPlugin& way, const TweenTarget& target,
                  std::string_view property, TweenMethod, const std::type_info& value) {
    if (*target.Type() != typeid(Material))
        Refuse("TweenMaterial must be used on a Material, got {0}.", TweenAccessors::NameOf(*target.Type()));
    const auto fitting = std::ranges::find_if(materialTypes, [&](const MaterialType& one) {
        return *one.value == value && (type == TweenMaterial::PropertyType::Undefined || one.type == type);
    });
    if (fitting == std::end(materialTypes))
        Refuse("TweenMaterial: Invalid value type '{0}' for {1}.", TweenAccessors::NameOf(value), property);
    way = fitting->way(*static_cast<Material*>(target.Pointer()), property);
}

void LoadRigidbody(TweenPlugin& way, const TweenTarget& target, std::string_view property, TweenMethod,
                   const std::type_info& value) {
    const auto* object = dynamic_cast<const Object*>(target.Thing());
    if (!object) Refuse("TweenRigidbody: Target needs to be an object, got {0}.", target.Name());
    if (!object->Get<Body>()) Refuse("TweenRigidbody: Target {0} needs to have a Body.", target.Name());
    if (property != "position" && property != "eulerAngles" && property != "rotation")
        Refuse(
            "TweenRigidbody: Can only used with properties 'position', 'rotation' or 'eulerAngles', got {0}.",
            property);
    ExpectWay(way, target, property, value);
}

/// Wraps the accessor of a tween.
struct Detour {
    explicit Detour(const TweenPlugin& way, const TweenTarget& target)
        : accessor(way.accessor), kept(way.place), place(kept ? kept.get() : target.Pointer()) {}
    virtual ~Detour() = default;

    /// The value at a position between start and end.
    virtual glm::vec3 At(glm::vec3 start, glm::vec3 end, float position) = 0;

    static void Take(TweenPlugin& way, std::shared_ptr<Detour> detour) {
        way.accessor.read = [](void* place) {
            const auto& self = *static_cast<Detour*>(place);
            return self.accessor.read(self.place);
        };
        way.accessor.move = [](void* place, const TweenValue& start, const TweenValue& end, float position) {
            auto& self = *static_cast<Detour*>(place);
            const TweenValue now(
                self.At(start.As<glm::vec3>(), end.As<glm::vec3>(), std::clamp(position, 0.0f, 1.0f)));
            self.accessor.move(self.place, now, now, 1);
        };
        way.place = std::shared_ptr<void>(detour, detour.get());
    }

private:
    const TweenAccessor accessor;
    const std::shared_ptr<void> kept;
    void* const place;
};

struct Following : Detour {
    Following(const TweenPlugin& way, const TweenTarget& target, Ref<Object> space)
        : Detour(way, target), space(space), goal(space->transform.WorldPosition()) {}
    glm::vec3 At(glm::vec3 start, glm::vec3 end, float position) override {
        if (space) goal = space->transform.ToWorld(end);
        return glm::mix(start, goal, position);
    }

    const Ref<Object> space;
    glm::vec3 goal;  // stays at the last point if the other object is destroyed
};

void LoadFollow(Ref<Object> space, TweenPlugin& way, const TweenTarget& target, std::string_view property,
                TweenMethod method, const std::type_info& value) {
    if (value != typeid(glm::vec3))
        Refuse("TweenFollow: Tween value needs to be Vector3, got {0}.", TweenAccessors::NameOf(value));
    if (!space) Refuse("TweenFollow: Target space is null.");
    if (method != TweenMethod::To) Refuse("TweenFollow: Tween needs to be a To tween.");
    ExpectWay(way, target, property, value);
    Detour::Take(way, std::make_shared<Following>(way, target, space));
}

struct Arc : Detour {
    using Detour::Detour;
    glm::vec3 At(glm::vec3 start, glm::vec3 end, float position) override {
        const float from = glm::length(start), to = glm::length(end);
        if (from == 0 || to == 0) return glm::mix(start, end, position);
        const glm::vec3 first = start / from, last = end / to;
        const float cosine = std::clamp(glm::dot(first, last), -1.0f, 1.0f);
        // Opposite vectors don't define an arc, so use one in the plane of the grid.
        const glm::vec3 side = cosine > -0.9999f ? last - cosine * first : glm::vec3(-first.y, first.x, 0);
        const float length = glm::length(side);
        if (length < 1e-5f) return glm::mix(start, end, position);
        const float angle = std::acos(cosine) * position;
        return glm::mix(from, to, position) * (std::cos(angle) * first + std::sin(angle) * side / length);
    }
};

void LoadSlerp(TweenPlugin& way, const TweenTarget& target, std::string_view property, TweenMethod,
               const std::type_info& value) {
    if (value == typeid(glm::quat)) return;  // rotations always use an arc
    if (value != typeid(glm::vec3))
        Refuse("TweenSlerp: Can only slerp Vector3 or Quaternion, got {0}.", TweenAccessors::NameOf(value));
    ExpectWay(way, target, property, value);
    Detour::Take(way, std::make_shared<Arc>(way, target));
}

template <class T>
T& Itself(T& value) {
    return value;
}
template <class T>
void Assign(T& to, const T& value) {
    to = value;
}

template <class T>
bool FindField(Component& component, std::string_view property, const std::type_info& value,
               TweenPlugin& plugin) {
    if (value != typeid(T)) return false;
    T* field = DirtyFingers::FindMember<T>(component, property);
    if (!field)
        Refuse("Property {0} ({1}) on {2} could not be found.", property, TweenAccessors::NameOf(value),
               component.Class().name);
    plugin.accessor = AccessorOf<T, &Itself<T>, &Assign<T>>(property);
    plugin.place = std::shared_ptr<void>(std::shared_ptr<void>(), field);  // not owned: it belongs to the
                                                                           // component
    return true;
}

void LoadReflection(TweenPlugin& plugin, const TweenTarget& target, std::string_view property, TweenMethod,
                    const std::type_info& value) {
    auto* component = dynamic_cast<Component*>(const_cast<Tracked*>(target.Thing()));
    if (!component) Refuse("TweenReflection: {0} is no component.", target.Name());
    if (!FindField<float>(*component, property, value, plugin) &&
        !FindField<int>(*component, property, value, plugin) &&
        !FindField<Color>(*component, property, value, plugin) &&
        !FindField<glm::vec2>(*component, property, value, plugin) &&
        !FindField<glm::vec3>(*component, property, value, plugin) &&
        !FindField<glm::vec4>(*component, property, value, plugin))
        Refuse("TweenReflection: {0} can't be tweened.", TweenAccessors::NameOf(value));
}

}  // namespace

Tween TweenMaterial::Material(Tween tween, PropertyType type) {
    return tween.Plugin(std::bind_front(&LoadMaterial, type));
}

Tween TweenRigidbody::Rigidbody(Tween tween) {
    return tween.Plugin(&LoadRigidbody).Timing(TweenTiming::StepUpdate);
}

Tween TweenFollow::Follow(Tween tween, Object& targetSpace) {
    return tween.Plugin(std::bind_front(&LoadFollow, Ref<Object>(&targetSpace)));
}

Tween TweenReflection::Reflection(Tween tween) {
    return tween.Plugin(&LoadReflection);
}

Tween TweenSlerp::Slerp(Tween tween) {
    return tween.Plugin(&LoadSlerp);
}

}  // namespace quib
