#pragma once

#include "battle/grid/field/ElementModule.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

struct HitpointsEventArgs;
enum class Phase;

/// Chooses the idle clip of a monster: asleep, stunned, about to attack, or calm.
class MoodModule : public ElementModule {
public:
    AnimationPair asleep, stunned;
    AnimationEffect wakeUp;  // unless a blow has woken it
    Ref<Object> snoring;     // child of its object

protected:
    void OnModuleEnable() override;

private:
    void CellChanged(Cell* oldCell, std::span<const Ref<Cell>>, CellElement&);
    void BuffsChanged(CellElement&, ElementBuff&) { ShowMood(); }
    void VisibilityChanged(CellElement&, bool) { ShowMood(); }
    void PhaseChanged(Phase from, Phase to);
    void HitpointsChanged(const HitpointsEventArgs&);
    void Alerted();
    void ShowMood();

    bool wasAsleep = false;
    uint32_t struckInFrame = 0;

    BOOST_DESCRIBE_CLASS(MoodModule, (ElementModule), (asleep, stunned, wakeUp, snoring), (), ())
};

}  // namespace quib
