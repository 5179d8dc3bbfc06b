#pragma once

#include "battle/enemies/drops/ITargetProvider.h"
#include "battle/hud/heroes/UICanvasBar.h"
#include "engine/routines/Routine.h"

namespace quib {

class HitpointsContainer;
struct HitpointsEventArgs;
enum class Phase;

/// The hitpoints that a group has together, as two bars: the one in front shows what is left, the one behind
/// it what the turn will take as it is planned, and for a moment what was lost, or is coming back. They are
/// the heroes' unless a derived class says otherwise.
class UIHitpointsDisplay : public UiComponent, public ITargetProvider {
public:
    /// The end of what is left, where it will grow.
    glm::vec3 GetTarget() const override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    /// None before a level had such a group.
    const HitpointsContainer* Container() const { return container.Get(); }
    /// This much will be lost if nothing changes, or come back if it is below 0: it blinks.
    void ShowPlanned(int damage);

private:
    void PhaseChanged(Phase from, Phase to);
    void FindContainer();
    void HitpointsChanged(const HitpointsEventArgs& args);
    Routine Update(float share);
    float Share(int without = 0) const;

    std::string groupName;
    Ref<UICanvasBar> lifeBar, previewBar;
    Color damageColor, healColor;
    float previewDelay = 0.5f;
    Ref<UiRect> dropTarget;  // for health, if it flies here

    Ref<HitpointsContainer> container;
    RoutineHandle updating;
    int planned = 0;
    int whole = 1;  // the most that they can keep

    BOOST_DESCRIBE_CLASS(UIHitpointsDisplay, (UiComponent), (), (),
                         (groupName, lifeBar, previewBar, damageColor, healColor, previewDelay, dropTarget))
};

}  // namespace quib
