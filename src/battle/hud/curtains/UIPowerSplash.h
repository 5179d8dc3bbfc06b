#pragma once

#include "battle/flow/display/ActiveElements.h"
#include "core/Engine.h"
#include "core/math/Range.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiImage.h"

namespace quib {

enum class Phase;

/// Before the heroes strike together the guest runs across the screen: for long at the first time, and at the
/// first time of each battle with a boss.
class UIPowerSplash : public UiComponent {
protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    Routine Splash();

    Ref<Object> rotationContainer;
    Range randomRotation;  // degrees
    Ref<UiImage> guest;
    BattleUIElements visibleUI = BattleUIElements::None;  // meanwhile
    float longSplash = 1.1f, shortSplash = 0.55f;         // seconds

    bool hasPlayedLong = false;

    BOOST_DESCRIBE_CLASS(UIPowerSplash, (UiComponent), (), (),
                         (rotationContainer, randomRotation, guest, visibleUI, longSplash, shortSplash))
};

}  // namespace quib
