#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace engine {
struct Finger;
}

namespace quib {

/// Effects for where a finger goes down, up or taps, with a second version of each for fingers over the UI.
/// Null shows nothing. Classes that handle fingers derive from this, and so have these fields in their files.
class FingerEffects {
protected:
    void ShowDown(const Finger& finger) const { Show(finger, fingerDownEffect, fingerDownEffectUI); }
    void ShowUp(const Finger& finger) const { Show(finger, fingerUpEffect, fingerUpEffectUI); }
    void ShowTap(const Finger& finger) const { Show(finger, fingerTapEffect, fingerTapEffectUI); }

private:
    static void Show(const Finger& finger, const Ref<Object>& effect, const Ref<Object>& effectUI);

    Ref<Object> fingerDownEffect, fingerDownEffectUI;
    Ref<Object> fingerUpEffect, fingerUpEffectUI;
    Ref<Object> fingerTapEffect, fingerTapEffectUI;

    BOOST_DESCRIBE_CLASS(FingerEffects, (), (), (),
                         (fingerDownEffect, fingerDownEffectUI, fingerUpEffect, fingerUpEffectUI,
                          fingerTapEffect, fingerTapEffectUI))
};

}  // namespace quib
