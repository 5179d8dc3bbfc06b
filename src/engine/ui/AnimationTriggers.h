#pragma once

#include <string_view>

namespace engine {

/// Plays the looks of controls whose transition is an animation. Implemented by a component beside them.
class AnimationTriggers {
public:
    /// Stays set until an animation uses it up.
    virtual void SetTrigger(std::string_view name) = 0;
    virtual void ResetTrigger(std::string_view name) = 0;

protected:
    ~AnimationTriggers() = default;
};

}  // namespace engine
