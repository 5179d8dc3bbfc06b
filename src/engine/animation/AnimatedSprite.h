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
    /// Shows the picture of the clip's current frame.
    void Show(const ClipState& state);
    /// Restores the original picture.
    void Reset();
    /// Null if the component isn't an AnimatedComponent, or is gone.
    AnimatedComponent* Listener() const { return owner.IsAlive() ? listener : nullptr; }

private:
    bool FindIn(const Object& object);

    std::optional<ReferenceField> field;
    Identity owner;
    AnimatedComponent* listener = nullptr;
    Ref<Tracked> original;
};

}  // namespace engine
