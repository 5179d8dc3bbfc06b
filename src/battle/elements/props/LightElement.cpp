/*
 * Keeps a lamp's animation in step with its LightModule. The module's enabled state is the only
 * record of whether the lamp is lit; Switch changes it first and ShowState then reads it back.
 */
#include "battle/elements/props/LightElement.h"

#include "battle/grid/lighting/LightModule.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

REGISTER_COMPONENT(LightElement)

void LightElement::OnEnabled() {
    CellElement::OnEnabled();
    light = Get<LightModule>();
    player = Owner().GetInChildren<SpriteAnimationPlayer>();
    if (!player) player = &Owner().Add<SpriteAnimationPlayer>();
    if (editorVisuals) editorVisuals->DestroyNow();
    ShowState(false);
}

bool LightElement::IsLit() const {
    return light && light->IsEnabled();
}

void LightElement::Switch(bool enabled) {
    // Without a LightModule the lamp counts as unlit and can't be switched.
    if (!light || enabled == IsLit()) return;
    light->SetEnabled(enabled);
    ShowState(true);
}

void LightElement::ShowState(bool isChange) {
    if (!player) return;
    player->PlayIdle(IsLit() ? lightOnIdle : lightOffIdle);
    // The turning clip plays only on a real change, not when the lamp is first shown.
    if (isChange) player->Play(IsLit() ? lightTurnOn : lightTurnOff);
}

void LightElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    CellElement::OnStruck(attack, result);
    if (switchOnAttack) Switch(!IsLit());
}

}  // namespace quib
