#pragma once

#include <string>
#include <typeinfo>

#include "core/Engine.h"
#include "engine/references/IntrusivePtr.h"
#include "engine/references/Ref.h"

namespace quib {

/// What a tween works on: anything that a Ref can point at, or null. Its properties are those of the class by
/// which it is named here, not of its real class: a Ref<UiGraphic> has those of UiGraphic, even when it
/// points at an image.
class TweenTarget {
public:
    TweenTarget() = default;
    template <class T>
    TweenTarget(T* target) : object(target), identity(IdentityOf(target)), type(&typeid(T)) {
        if constexpr (std::is_base_of_v<Tracked, T>)
            tracked = target;
        else
            tracked = dynamic_cast<const Tracked*>(target);
    }
    template <class T>
        requires std::is_polymorphic_v<T>
    TweenTarget(T& target) : TweenTarget(&target) {}
    template <class T>
    TweenTarget(const Ref<T>& target) : TweenTarget(target.Get()) {}
    template <class T>
    TweenTarget(const IntrusivePtr<T>& target) : TweenTarget(target.Get()) {}

    bool IsAlive() const { return identity.IsAlive(); }
    Identity Id() const { return identity; }
    void* Pointer() const { return object; }
    const std::type_info* Type() const { return type; }
    const Tracked* Thing() const { return IsAlive() ? tracked : nullptr; }

    /// For messages: its place in the game, or its type.
    std::string Name() const;

private:
    void* object = nullptr;
    Identity identity;
    const std::type_info* type = &typeid(void);
    const Tracked* tracked = nullptr;
};

}  // namespace quib
