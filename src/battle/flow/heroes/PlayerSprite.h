#pragma once

#include <optional>
#include <vector>

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/view/SpriteEffect.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace engine {
class SpriteRenderer;
}

namespace quib {

class ClonedSprite;
class MovingElement;
class PlayerElement;

/// The look of a hero or his ghost: normal, ghostly, or invisible. One of the two is faint, so that they
/// don't crowd the field: the hero while the player plans, because only his next place matters, then the
/// ghost. Also shows when both will attack together.
class PlayerSprite : public Component, public ISpecialLook {
public:
    enum class Mode { Default, Ghost, InactiveGhost, SpecialEffect };

    /// A ghost always looks like one, even if its hero is invisible.
    bool IsGhost() const { return isGhost; }
    void SetIsGhost(bool value);
    void SetSpecialEffect(const SpriteEffect* effect) override;
    Mode CurrentMode() const { return mode; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    struct SpriteData {
        Ref<SpriteRenderer> target;
        Ref<Material> originalMaterial;
        Ref<ClonedSprite> clone;
    };

    bool FindHero();
    void LevelReady();
    void SelectionChanged(PlayerElement*, PlayerElement*) { UpdateMode(); }
    void CombinationChanged(ActionPatternType type);
    void AttacksMarked();
    void UpdateMode();
    void ApplyMode();
    const SpriteEffect& GhostLook() const;
    /// The ghost of an invisible hero has the colour of his look, so that players see that he stays
    /// invisible.
    SpriteEffect Look() const;
    static void Apply(SpriteData& sprite, const SpriteEffect& effect);
    static void Revert(SpriteData& sprite);

    std::vector<Ref<SpriteRenderer>> sprites;
    Ref<Object> shadow;  // ghosts have none
    Ref<Object> comboAssistEffect, comboAttackEffect;
    SpriteEffect ghostEffect, inactiveGhostEffect;  // for grids that have none
    float faintOpacity = 1;

    bool isGhost = false;
    std::optional<SpriteEffect> specialEffect;
    Mode mode = Mode::Default;
    std::vector<SpriteData> shown;
    Ref<PlayerElement> player;
    Ref<MovingElement> parent;  // the hero or his ghost

    BOOST_DESCRIBE_CLASS(PlayerSprite, (Component), (), (),
                         (sprites, shadow, comboAssistEffect, comboAttackEffect, ghostEffect,
                          inactiveGhostEffect, faintOpacity))
};

}  // namespace quib
