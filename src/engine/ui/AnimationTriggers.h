#pragma once

#include <string_view>

namespace engine {

/// What plays the looks of controls whose transition is an animation: a component beside them.
class AnimationTriggers {
public:
    /// Remembered until an animation uses it up.
    virtual void SetTrigger(std::string_view name) = 0;
    virtual void ResetTrigger(std::string_view name) = 0;

protected:
    ~AnimationTriggers() = default;
};

}  // namespace engine
