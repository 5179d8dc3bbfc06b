#pragma once

#include <vector>

#include "battle/enemies/drops/ITargetProvider.h"
#include "engine/ui/UiImage.h"

namespace quib {

class CellElement;
class ElementBuff;
enum class Phase;

/// The steps that the heroes have in reserve, as dots that light up one after the other. Those that will be
/// spent this turn blink.
class UIMovementBonus : public UiComponent, public ITargetProvider {
public:
    /// The next free dot. Drops that arrive together get one each.
    glm::vec3 GetTarget() const override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void BuffAdded(CellElement& hero, ElementBuff& added);

    std::vector<Ref<UiImage>> bonusDots;
    float fillUpStagger = 0.1f;  // seconds

    int currentDots = 0;
    double nextDotAt = 0;
    mutable int reservedDots = 0;  // for drops on their way

    BOOST_DESCRIBE_CLASS(UIMovementBonus, (UiComponent), (), (), (bonusDots, fillUpStagger))
};

}  // namespace quib
