#pragma once

#include <memory>
#include <string_view>

#include "engine/references/Identity.h"

namespace engine {

class Object;
struct FieldCurve;

/// For components that want to know when a clip or a timeline has set their fields: a color to mix, a place
/// to lay out.
class AnimatedComponent {
public:
    virtual ~AnimatedComponent() = default;
    /// Called once after all fields that were set together.
    virtual void OnAnimated() = 0;
};

/// Something that clips and timelines change: a described field of a component, or an object's own place or
/// activity. Found once, by its path below an object:
///
///     Glow/Lamp.brightness    Lamp.brightness    Glow/position    Glow/active
class AnimatedField {
public:
    /// Reads and writes the value as numbers.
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

    /// Null, and a logged error, if the path leads nowhere, or if the curve's values don't fit.
    static std::unique_ptr<AnimatedField> Find(Object& root, const FieldCurve& curve, std::string_view file);

    AnimatedField(const Place& place, int count);

    void Set(const float* numbers);
    /// Restores the value that the field had when it was found.
    void Reset() { Set(original); }

    bool IsSameAs(const AnimatedField& other) const {
        return place.thing == other.place.thing && place.access == other.place.access;
    }
    /// Null if the component isn't an AnimatedComponent, or is gone.
    AnimatedComponent* Listener() const { return place.owner.IsAlive() ? place.listener : nullptr; }

private:
    Place place;
    int count;
    float original[4] = {};
};

}  // namespace engine
