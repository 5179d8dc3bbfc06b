#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace engine {
struct Finger;
}

namespace quib {

/// What shows where a finger goes down, up or taps; the second one of each for one that is over the menus.
/// None shows nothing. Classes that listen to fingers derive from it, and have its fields in data.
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
