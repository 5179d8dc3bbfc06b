#pragma once

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Fills the image on its object while the player holds the key or the button that ends the turn. The colour
/// shows how the heroes will attack.
class HoldConfirmationEffect : public Component {
protected:
    void OnEnabled() override;

private:
    void HoldBegan(float duration);
    void HoldEnded(bool success);
    Routine Fill(float duration);

    Color soloColor, comboAssistColor, comboAttackColor;
    Ref<SoundDef> endSound;  // when the turn ends
    RoutineHandle filling;

    BOOST_DESCRIBE_CLASS(HoldConfirmationEffect, (Component), (), (),
                         (soloColor, comboAssistColor, comboAttackColor, endSound))
};

}  // namespace quib
