#pragma once

#include "battle/enemies/drops/ITargetProvider.h"
#include "battle/hud/heroes/UICanvasBar.h"
#include "engine/routines/Routine.h"

namespace quib {

class HitpointsContainer;
struct HitpointsEventArgs;
enum class Phase;

/// The hitpoints that a group shares, as two bars. The front one shows what is left. The one behind it shows
/// what the planned turn will take, and for a moment what was just lost, or is coming back. It previews the
/// harm to the heroes, unless a derived class says otherwise.
class UIHitpointsDisplay : public UiComponent, public ITargetProvider {
public:
    glm::vec3 GetTarget() const override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    /// Null until a level has such a group.
    const HitpointsContainer* Container() const { return container.Get(); }
    /// Previews the loss if nothing changes, or the gain if it is negative. That part glows.
    void ShowPlanned(int damage);

private:
    void PhaseChanged(Phase from, Phase to);
    void FindContainer();
    void HitpointsChanged(const HitpointsEventArgs& args);
    void StopBars();
    Routine Update(float share);
    float Share(int without = 0) const;

    std::string groupName;
    Ref<UICanvasBar> lifeBar, previewBar;
    Color damageColor, healColor;
    float previewDelay = 0.3f;
    Ref<UiRect> dropTarget;  // drops of health land anywhere in it, if they fly here

    Ref<HitpointsContainer> container;
    RoutineHandle updating;
    int planned = 0;
    int whole = 1;  // the hitpoints of a full bar

    BOOST_DESCRIBE_CLASS(UIHitpointsDisplay, (UiComponent), (), (),
                         (groupName, lifeBar, previewBar, damageColor, healColor, previewDelay, dropTarget))
};

}  // namespace quib
