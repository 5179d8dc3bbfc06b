#include "spare/effects/TweenPlugins.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/drawing/Material.h"
#include "engine/physics/Body.h"
#include "spare/data/DirtyFingers.h"
#include "tween/TweenAccess.h"
#include "tween/TweenEngine.h"

namespace quib {
namespace {

template <class... Arguments>
[[noreturn]] void Refuse(std::string_view text, const Arguments&... arguments) {
    throw std::invalid_argument(fmt::vformat(text, fmt::make_format_args(arguments...)));
}

/// The usual way to the property.
const TweenAccessor& Registered(const TweenTarget& target, std::string_view property,
                                const std::type_info& value) {
    const TweenAccess& access = World::Current().Part<TweenEngine>().access;
    const TweenAccessor* accessor = access.Find(property, *target.Type(), value);
    if (!accessor)
        Refuse("{0}: No accessor registered for property {1} ({2}).", target.Name(), property,
               TweenAccess::NameOf(value));
    return *accessor;
}

struct MaterialProperty {
    template <class T, auto find, auto set>
    static TweenPlugin Plugin(engine::Material& material, std::string_view name) {
        if (!(material.*find)(name)) Refuse("Property {0} not found on Material {1}.", name, material.Path());
        return {AccessorOf<MaterialProperty, &MaterialProperty::Get<T, find>, &MaterialProperty::Set<T, set>>(
                    name),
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

    engine::Material& material;  // the tween asks whether it is alive
    std::string name;
};

TweenPlugin LoadMaterial(const TweenTarget& target, std::string_view property, TweenMethod,
                         const std::type_info& value) {
    using engine::Material;
    if (*target.Type() != typeid(Material))
        Refuse("TweenMaterial must be used on a Material, got {0}.", TweenAccess::NameOf(*target.Type()));
    Material& material = *static_cast<Material*>(target.Pointer());
    if (value == typeid(Color))
        return MaterialProperty::Plugin<Color, &Material::FindColor, &Material::SetColor>(material, property);
    if (value == typeid(glm::vec4))
        return MaterialProperty::Plugin<glm::vec4, &Material::FindVector, &Material::SetVector>(material,
                                                                                                property);
    if (value == typeid(float))
        return MaterialProperty::Plugin<float, &Material::FindFloat, &Material::SetFloat>(material, property);
    Refuse("TweenMaterial: Invalid value type '{0}'.", TweenAccess::NameOf(value));
}

TweenPlugin LoadRigidbody(const TweenTarget& target, std::string_view property, TweenMethod,
                          const std::type_info& value) {
    const auto* object = dynamic_cast<const Object*>(target.Thing());
    if (!object) Refuse("TweenRigidbody: Target needs to be an object, got {0}.", target.Name());
    if (!object->Get<Body>()) Refuse("TweenRigidbody: Target {0} needs to have a Body.", target.Name());
    if (property != "position" && property != "eulerAngles" && property != "rotation")
        Refuse(
            "TweenRigidbody: Can only used with properties 'position', 'rotation' or 'eulerAngles', got {0}.",
            property);
    return {Registered(target, property, value)};
}

/// Stands between the tween and the usual way to its property.
struct Following {
    const TweenAccessor* accessor;
    void* target;
    Ref<Object> space;
    TweenValue end;  // where it was when the other one went

    static TweenValue Read(void* place) {
        const auto& self = *static_cast<Following*>(place);
        return self.accessor->read(self.target);
    }
    static void Move(void* place, const TweenValue& start, const TweenValue& end, float position) {
        auto& self = *static_cast<Following*>(place);
        if (self.space) self.end = TweenValue(self.space->transform.ToWorld(end.As<glm::vec3>()));
        self.accessor->move(self.target, start, self.end, std::clamp(position, 0.0f, 1.0f));
    }
};

TweenPlugin LoadFollow(Ref<Object> space, const TweenTarget& target, std::string_view property,
                       TweenMethod method, const std::type_info& value) {
    if (value != typeid(glm::vec3))
        Refuse("TweenFollow: Tween value needs to be Vector3, got {0}.", TweenAccess::NameOf(value));
    if (!space) Refuse("TweenFollow: Target space is null.");
    if (method != TweenMethod::To) Refuse("TweenFollow: Tween needs to be a To tween.");
    const TweenAccessor& accessor = Registered(target, property, value);
    TweenPlugin plugin{accessor};
    plugin.accessor.read = &Following::Read;
    plugin.accessor.move = &Following::Move;
    plugin.place = std::make_shared<Following>(
        Following{&accessor, target.Pointer(), space, TweenValue(space->transform.WorldPosition())});
    return plugin;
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
        Refuse("Property {0} ({1}) on {2} could not be found.", property, TweenAccess::NameOf(value),
               component.Class().name);
    plugin.accessor = AccessorOf<T, &Itself<T>, &Assign<T>>(property);
    plugin.place = std::shared_ptr<void>(std::shared_ptr<void>(), field);  // it belongs to the component
    return true;
}

TweenPlugin LoadReflection(const TweenTarget& target, std::string_view property, TweenMethod,
                           const std::type_info& value) {
    auto* component = dynamic_cast<Component*>(const_cast<Tracked*>(target.Thing()));
    if (!component) Refuse("TweenReflection: {0} is no component.", target.Name());
    TweenPlugin plugin;
    if (!FindField<float>(*component, property, value, plugin) &&
        !FindField<int>(*component, property, value, plugin) &&
        !FindField<Color>(*component, property, value, plugin) &&
        !FindField<glm::vec2>(*component, property, value, plugin) &&
        !FindField<glm::vec3>(*component, property, value, plugin) &&
        !FindField<glm::vec4>(*component, property, value, plugin))
        Refuse("TweenReflection: {0} can't be tweened.", TweenAccess::NameOf(value));
    return plugin;
}

}  // namespace

Tween TweenMaterial::Material(Tween tween) {
    return tween.Plugin(&LoadMaterial);
}

Tween TweenRigidbody::Rigidbody(Tween tween) {
    return tween.Plugin(&LoadRigidbody).Timing(TweenTiming::StepUpdate);
}

Tween TweenFollow::Follow(Tween tween, Object& targetSpace) {
    using namespace std::placeholders;
    return tween.Plugin(std::bind(&LoadFollow, Ref<Object>(&targetSpace), _1, _2, _3, _4));
}

Tween TweenReflection::Reflection(Tween tween) {
    return tween.Plugin(&LoadReflection);
}

}  // namespace quib
