#pragma once

#include "battle/hud/UICanvasBar.h"
#include "engine/routines/Routine.h"

namespace quib {

class HitpointsContainer;
struct HitpointsEventArgs;
enum class Phase;

/// The hitpoints that a group has together, as two bars: the one in front shows what is left, the one behind
/// it for a moment what was lost, or what is coming back.
class UIHitpointsDisplay : public Component {
protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void FindContainer();
    void HitpointsChanged(const HitpointsEventArgs& args);
    Routine Update(float share);

    std::string groupName;
    Ref<UICanvasBar> lifeBar, previewBar;
    Color damageColor, healColor;
    float previewDelay = 0.5f;

    Ref<HitpointsContainer> container;
    RoutineHandle updating;

    BOOST_DESCRIBE_CLASS(UIHitpointsDisplay, (Component), (), (),
                         (groupName, lifeBar, previewBar, damageColor, healColor, previewDelay))
};

}  // namespace quib
