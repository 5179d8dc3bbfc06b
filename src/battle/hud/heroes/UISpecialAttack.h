#pragma once

#include <vector>

#include "battle/enemies/drops/ITargetProvider.h"
#include "engine/ui/UiImage.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// The power for the special attack: a row of pictures that light up one after the other. Those which the
/// heroes will fetch on their way are half lit.
class UISpecialAttack : public UiComponent, public ITargetProvider {
public:
    /// The next picture that isn't lit; for drops that come together one each.
    glm::vec3 GetTarget() const override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    std::vector<Ref<UiImage>> slots;
    Ref<Sprite> dark, provisional, charged;
    Ref<SoundDef> fullSound;  // all are lit

    int lit = 0;
    mutable int reservedCharge = 0;  // for drops on their way

    BOOST_DESCRIBE_CLASS(UISpecialAttack, (UiComponent), (), (),
                         (slots, dark, provisional, charged, fullSound))
};

}  // namespace quib
