#pragma once

#include <string>
#include <string_view>

#include "engine/data/Asset.h"
#include "engine/references/Ref.h"

namespace engine {

class Component;
class Object;

/// Lets clips call a member function of a component at one of their frames. Belongs in the component's
/// .cpp. The function takes nothing, a number, a text or an asset (as T*, null if the clip names none):
///
///     REGISTER_CLIP_CALL(Footsteps, PlayStep)
#define REGISTER_CLIP_CALL(Class, method)                                  \
    [[maybe_unused]] static const bool is##Class##method##CallRegistered = \
        engine::AddClipCall(#method, &engine::CallFromClip<&Class::method>);

/// What a clip passes to the function.
struct ClipArgument {
    float number = 0;
    std::string_view text;
    Asset* asset = nullptr;

    template <class T>
    T As() const {
        if constexpr (std::is_pointer_v<T>)
            return dynamic_cast<T>(asset);
        else if constexpr (std::is_arithmetic_v<T>)
            return T(number);
        else
            return T(text);
    }
};

template <class Class, class... Args>
bool CallMethod(Component& component, void (Class::*method)(Args...), const ClipArgument& argument) {
    static_assert(sizeof...(Args) <= 1, "a clip gives one argument at most");
    auto* object = dynamic_cast<Class*>(&component);
    if (object) (object->*method)(argument.As<std::remove_cvref_t<Args>>()...);
    return object;
}

/// False if the component is of another class.
template <auto method>
bool CallFromClip(Component& component, const ClipArgument& argument) {
    return CallMethod(component, method, argument);
}

/// For REGISTER_CLIP_CALL.
bool AddClipCall(std::string name, bool (*call)(Component&, const ClipArgument&));

bool IsClipCall(std::string_view name);

/// Calls the function on each component of the object that has it. Exceptions are logged.
void CallOnComponents(Object& object, std::string_view name, const ClipArgument& argument);

}  // namespace engine
