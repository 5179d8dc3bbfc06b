#pragma once

#include "battle/hud/buttons/BattleButton.h"
#include "engine/ui/UiImage.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

class PlayerElement;

/// Undoes what was planned last, and shows whose plan that is.
class UIResetPlayerButton : public BattleButton {
protected:
    void OnEnabled() override;
    bool CanBeUsed() const override;
    std::string UnavailableReason() const override { return "NothingToTakeBack"; }
    void UpdateIcon() override;
    void OnClick() override;

private:
    void PlayerAttackReset(PlayerElement&);

    Ref<UiImage> head;
    Ref<SoundDef> sound;  // also plays for the key

    BOOST_DESCRIBE_CLASS(UIResetPlayerButton, (BattleButton), (), (), (head, sound))
};

}  // namespace quib
