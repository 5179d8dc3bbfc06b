#pragma once

#include <optional>

#include "engine/fields/Field.h"

namespace engine {

class AnimatedComponent;
class ClipState;
class Component;
class Object;
class Sprite;

/// Where an animated object shows the pictures of its clips: the first field "sprite" of its components, or
/// of those below it.
class AnimatedSprite {
public:
    explicit AnimatedSprite(const Object& root);

    bool IsFound() const { return field.has_value(); }
    /// Shows the picture of this clip's present frame.
    void Show(const ClipState& state);
    /// Restores the picture that it had at first.
    void Reset();
    /// None if its component doesn't care, or is gone.
    AnimatedComponent* Listener() const { return owner.IsAlive() ? listener : nullptr; }

private:
    bool FindIn(const Object& object);

    std::optional<ReferenceField> field;
    Identity owner;
    AnimatedComponent* listener = nullptr;
    Ref<Tracked> original;
};

}  // namespace engine
