#pragma once

#include <string>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

/// Told when an animation elsewhere has ended.
class IEndAnimationProxy {
public:
    virtual void AnimationEnded(const std::string& name) = 0;

protected:
    ~IEndAnimationProxy() = default;
};

/// Passes the end of a clip on to another object. Attach it to the animated one:
///
///     "events": [{"frame": 11, "call": "AnimationEnded", "text": "boum"}]
class AnimatorEndAnimationProxy : public Component {
public:
    void AnimationEnded(const std::string& name);

    Ref<Object> target;

private:
    BOOST_DESCRIBE_CLASS(AnimatorEndAnimationProxy, (Component), (target), (), ())
};

}  // namespace quib
