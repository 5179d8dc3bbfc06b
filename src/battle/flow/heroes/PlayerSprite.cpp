/*
 * Gives the sprites of a hero or his ghost their materials, colours, rim light and clones.
 * UpdateMode derives the mode from the ghost flag, the selection and the special effect; when it
 * changes, the old look is reverted before ApplyMode puts on the new one. Both work on the list of
 * shown sprites, which is filled when the component is first enabled and remembers the original
 * materials. Opacity is separate: OnFrame moves it bit by bit towards its goal. Battle events
 * trigger updates of the mode and of the joint attack effects.
 */
#include "battle/flow/heroes/PlayerSprite.h"

#include <algorithm>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/lighting/RimLight.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "presentation/effects/ClonedSprite.h"

namespace quib {

REGISTER_COMPONENT(PlayerSprite)

void PlayerSprite::OnEnabled() {
    HeroBattle* battle = HeroBattle::Main();
    if (!battle) return;
    if (!FindHero()) return SetEnabled(false);
    // The list is only filled once. OnDisabled doesn't revert the look, so on a later enabling a
    // sprite may still wear an effect material, which would then be taken for the original.
    if (shown.empty())
        for (const Ref<SpriteRenderer>& sprite : sprites)
            if (sprite) shown.push_back({sprite, sprite->material, {}});
    WhileEnabled(battle->heroes.OnPlayerCombinationChange, &PlayerSprite::CombinationChanged);
    WhileEnabled(battle->heroes.OnAttacksMarked, &PlayerSprite::AttacksMarked);
    battle->OnLevelReady(this, &PlayerSprite::LevelReady);
    UpdateMode();
    // UpdateMode does nothing if the mode stays the same, as when it is still Default at the
    // start, so the look and the shadow are set here in any case.
    ApplyMode();
    // The event only reports later changes, so the present state is fetched once.
    CombinationChanged(battle->heroes.PlayerCombination());
}

void PlayerSprite::OnFrame() {
    const GridBattle* battle = GridBattle::Main();  // may already be gone
    const bool isPlanning = battle && battle->CurrentPhase() == Phase::PlayerPlanification;
    const bool hasGhost = player && &player->GhostOrSelf() != player;
    // The comparison picks one of the two: while planning it holds for the hero's sprite,
    // otherwise for the ghost's. Without a ghost the hero is fully opaque.
    const float wanted = hasGhost && (parent == player) == isPlanning ? faintOpacity : 1;
    // Opacity changes by at most 5 per second, so going from 0 to 1 takes 0.2 seconds.
    const float step = 5 * World::Current().time.Delta();
    for (const SpriteData& sprite : shown)
        if (sprite.target) sprite.target->opacity += std::clamp(wanted - sprite.target->opacity, -step, step);
}

void PlayerSprite::OnDisabled() {
    if (HeroBattle* battle = HeroBattle::Main()) battle->RetireOnLevelReady(this, &PlayerSprite::LevelReady);
}

bool PlayerSprite::FindHero() {
    if (!Check(!sprites.empty(), "PlayerSprite: No target sprite set")) return false;
    auto* ghost = Owner().GetInParents<CharacterGhost>();
    player = ghost ? ghost->player.Get() : Owner().GetInParents<PlayerElement>();
    // OnFrame and CombinationChanged compare this with the hero or his ghost to tell whose sprite
    // this is.
    parent = ghost ? static_cast<MovingElement*>(ghost) : player.Get();
    return Check(bool(player), "PlayerSprite: Not inside PlayerElement or CharacterGhost");
}

void PlayerSprite::LevelReady() {
    if (HeroSelection* selection = HeroBattle::Current().Selection())
        WhileEnabled(selection->OnSelectionChanged, &PlayerSprite::SelectionChanged);
    UpdateMode();
}

void PlayerSprite::SetIsGhost(bool value) {
    isGhost = value;
    UpdateMode();
}

void PlayerSprite::SetSpecialEffect(const SpriteEffect* effect) {
    if (!effect && !specialEffect) return;
    // Replacing one special effect by another leaves the mode as it is, so UpdateMode wouldn't
    // revert anything. Without this, a clone of the old effect would stay visible if the new one
    // has none.
    if (mode == Mode::SpecialEffect)
        for (SpriteData& sprite : shown)
            Revert(sprite);
    specialEffect = effect ? std::optional(*effect) : std::nullopt;
    UpdateMode();
    // Needed when the mode hasn't changed: for a new effect on the hero, and for a ghost, whose
    // colour can come from the effect.
    ApplyMode();
}

void PlayerSprite::UpdateMode() {
    const HeroBattle* battle = HeroBattle::Main();
    const HeroSelection* selection = battle ? battle->Selection() : nullptr;
    const bool isSelected = selection && player && selection->Selected() == player;
    const Mode wanted = isGhost         ? (isSelected ? Mode::Ghost : Mode::InactiveGhost)
                        : specialEffect ? Mode::SpecialEffect
                                        : Mode::Default;
    if (wanted == mode) return;
    for (SpriteData& sprite : shown)
        Revert(sprite);
    mode = wanted;
    ApplyMode();
}

const SpriteEffect& PlayerSprite::GhostLook() const {
    const GridBattle* battle = GridBattle::Main();  // may already be gone
    const Grid* grid = battle ? battle->CurrentGrid() : nullptr;
    const bool isActive = mode == Mode::Ghost;
    const SpriteEffect& usual = isActive ? ghostEffect : inactiveGhostEffect;
    if (!grid) return usual;
    const SpriteEffect& own = isActive ? grid->ghostEffect : grid->inactiveGhostEffect;
    // The grid's look is taken as a whole as soon as it has either material; the two looks are
    // never mixed.
    return own.mainMaterial || own.cloneMaterial ? own : usual;
}

SpriteEffect PlayerSprite::Look() const {
    // This mode is only chosen while there is an effect, and SetSpecialEffect updates the mode
    // right after clearing it, so the optional has a value here.
    if (mode == Mode::SpecialEffect) return *specialEffect;
    SpriteEffect look = GhostLook();
    if (specialEffect && specialEffect->mainMaterial) look.mainColor = specialEffect->mainColor;
    return look;
}

void PlayerSprite::ApplyMode() {
    if (!player) return;
    for (SpriteData& sprite : shown) {
        if (!sprite.target) continue;
        // Revert has already restored the material when the mode changed, so only the colour is
        // left to reset.
        if (mode == Mode::Default)
            sprite.target->color = {1, 1, 1, 1};
        else
            Apply(sprite, Look());
    }
    if (shadow) shadow->SetActive(mode == Mode::Default || mode == Mode::SpecialEffect);
}

void PlayerSprite::Apply(SpriteData& sprite, const SpriteEffect& effect) {
    // Both materials are optional. Without a main material the effect's main colour isn't used
    // either, and without a clone material no clone is made or shown.
    if (effect.mainMaterial) {
        sprite.target->material = effect.mainMaterial;
        sprite.target->color = effect.mainColor;
    }
    RimLight::ShowAlways(*sprite.target, effect.edge);
    if (!effect.cloneMaterial) return;
    if (!sprite.clone) sprite.clone = &ClonedSprite::Create(*sprite.target);
    sprite.clone->Owner().SetActive(true);
    SpriteRenderer& picture = *sprite.clone->CloneRenderer();
    picture.material = effect.cloneMaterial;
    picture.color = effect.cloneColor;
}

void PlayerSprite::Revert(SpriteData& sprite) {
    if (sprite.target) {
        sprite.target->material = sprite.originalMaterial;
        RimLight::ShowAlways(*sprite.target, {1, 1, 1, 0});
    }
    // The clone is kept, so that Apply can switch it on again instead of creating another.
    if (sprite.clone) sprite.clone->Owner().SetActive(false);
}

/// The ghost may have come or gone without a change of the joint attack.
void PlayerSprite::AttacksMarked() {
    CombinationChanged(HeroBattle::Current().heroes.PlayerCombination());
}

/// If the hero has a ghost, the effect is shown on that, since the two will attack from there.
void PlayerSprite::CombinationChanged(ActionPatternType type) {
    // True for just one of the two: the ghost if GhostOrSelf returns it, otherwise the hero. The
    // other one switches its effects off.
    const bool isFront = player && &player->GhostOrSelf() == parent;
    if (comboAssistEffect) comboAssistEffect->SetActive(isFront && type == ActionPatternType::ComboAssist);
    if (comboAttackEffect) comboAttackEffect->SetActive(isFront && type == ActionPatternType::ComboAttack);
}

}  // namespace quib
