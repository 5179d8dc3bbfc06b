#pragma once

#include <memory>
#include <string_view>

#include "engine/references/Identity.h"

namespace engine {

class Object;
struct FieldCurve;

/// A component that wants to know when a clip or a timeline has set fields of its own: a color to mix, a
/// place to lay out.
class AnimatedComponent {
public:
    virtual ~AnimatedComponent() = default;
    /// Once after all fields that were set together.
    virtual void OnAnimated() = 0;
};

/// Something that clips and timelines move: a described field of a component, or an object's place or
/// activity. Found once, by its path below an object:
///
///     Glow/Lamp.brightness    Lamp.brightness    Glow/position    Glow/active
class AnimatedField {
public:
    /// How the numbers come out of the thing and into it.
    struct Access {
        void (*read)(void* thing, float* numbers, int count);
        void (*write)(void* thing, const float* numbers, int count);
    };
    struct Place {
        void* thing = nullptr;  // a field, or an object
        const Access* access = nullptr;
        Identity owner;  // the field dies with it
        AnimatedComponent* listener = nullptr;
    };

    /// None, and a logged error, if there is no such thing below the object, or if it can't take these
    /// values.
    static std::unique_ptr<AnimatedField> Find(Object& root, const FieldCurve& curve, std::string_view file);

    AnimatedField(const Place& place, int count);

    void Set(const float* numbers);
    /// Restores the value that it had when it was found.
    void Reset() { Set(original); }

    bool IsSameAs(const AnimatedField& other) const {
        return place.thing == other.place.thing && place.access == other.place.access;
    }
    /// None if its component doesn't care, or is gone.
    AnimatedComponent* Listener() const { return place.owner.IsAlive() ? place.listener : nullptr; }

private:
    Place place;
    int count;
    float original[4] = {};
};

}  // namespace engine
