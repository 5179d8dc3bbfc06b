#pragma once

#include <vector>

#include "battle/enemies/drops/ITargetProvider.h"
#include "engine/ui/UiImage.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// The power for the special attack, as a row of pictures that light up one after the other. Those for power
/// that the heroes will collect on their way are half lit.
class UISpecialAttack : public UiComponent, public ITargetProvider {
public:
    /// The next unlit picture. Drops that arrive together get one each.
    glm::vec3 GetTarget() const override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    std::vector<Ref<UiImage>> slots;
    Ref<Sprite> dark, provisional, charged;
    Ref<Object> activateWhenFull;  // shown while all are lit; may be null
    Ref<SoundDef> fullSound;       // when all are lit

    int lit = 0;
    mutable int reservedCharge = 0;  // for drops on their way

    BOOST_DESCRIBE_CLASS(UISpecialAttack, (UiComponent), (), (),
                         (slots, dark, provisional, charged, activateWhenFull, fullSound))
};

}  // namespace quib
