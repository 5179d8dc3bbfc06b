#pragma once

#include "battle/hud/buttons/BattleButton.h"
#include "engine/ui/UiImage.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Lets the heroes attack together, or each alone. Shows what a click would switch to, and beats if a monster
/// gets away that one of them would hit alone.
class UIComboButton : public BattleButton {
protected:
    bool CanBeUsed() const override;
    std::string UnavailableReason() const override;
    void UpdateIcon() override;
    void OnClick() override;

private:
    Ref<UiImage> icon;
    Ref<Sprite> solo, assist, attack;
    Ref<SoundDef> readySound;  // when it can be used again
    Ref<SoundDef> lossSound;   // the same, but a monster gets away
    float secondsBetweenBeats = 4;

    bool wasUsable = false;
    double nextBeat = 0;

    BOOST_DESCRIBE_CLASS(UIComboButton, (BattleButton), (), (),
                         (icon, solo, assist, attack, readySound, lossSound, secondsBetweenBeats))
};

}  // namespace quib
