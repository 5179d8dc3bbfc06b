#pragma once

#include "battle/flow/display/ActiveElements.h"
#include "core/Engine.h"
#include "core/math/Range.h"
#include "engine/routines/Routine.h"
#include "engine/ui/UiImage.h"

namespace quib {

enum class Phase;

/// Lets the guest run across the screen before the heroes strike together. The first time takes longer, and
/// so does the first time in each boss battle.
class UIPowerSplash : public UiComponent {
protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    Routine Splash();

    Ref<Object> rotationContainer;
    Range randomRotation;  // degrees
    Ref<UiImage> guest;
    BattleUIElements visibleUI = BattleUIElements::None;  // while he runs
    float longSplash = 1.1f, shortSplash = 0.55f;         // seconds

    bool hasPlayedLong = false;

    BOOST_DESCRIBE_CLASS(UIPowerSplash, (UiComponent), (), (),
                         (rotationContainer, randomRotation, guest, visibleUI, longSplash, shortSplash))
};

}  // namespace quib
