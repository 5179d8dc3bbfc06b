/*
 * Keeps the idle animation in step with the state of a monster. Changes of cell, buffs,
 * visibility, phase and alertness lead to ShowMood, which reads the state afresh and picks the
 * clip. It leaves its finding in wasAsleep, against which the handlers for phases and alerts
 * detect a change.
 */
#include "battle/enemies/modules/MoodModule.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/buffs/StunBuff.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(MoodModule)

void MoodModule::OnModuleEnable() {
    WhileEnabled(Element()->OnCellChanged, &MoodModule::CellChanged);
    WhileEnabled(Element()->OnBuffAdded, &MoodModule::BuffsChanged);
    WhileEnabled(Element()->OnBuffExpired, &MoodModule::BuffsChanged);
    WhileEnabled(Element()->OnUIVisibleChanged, &MoodModule::VisibilityChanged);
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnPhaseChanged, &MoodModule::PhaseChanged);
    if (auto* proximity = Get<EnemyProximityDetectionModule>())
        WhileEnabled(proximity->OnAlerted, &MoodModule::Alerted);
    if (auto* hitpoints = Get<HitpointsModule>())
        WhileEnabled(hitpoints->Container().OnHitpointsChanged, &MoodModule::HitpointsChanged);
}

void MoodModule::CellChanged(Cell* oldCell, std::span<const Ref<Cell>>, CellElement&) {
    // Without an old cell, the element has just come onto the grid; an ordinary move doesn't
    // affect the mood.
    if (!oldCell) ShowMood();
}

/// There is no event for falling asleep again.
void MoodModule::PhaseChanged(Phase, Phase) {
    const auto* proximity = Element()->Proximity();
    // Equal values mean that the last finding is out of date: if wasAsleep and IsAlerted are both
    // false, the monster has fallen asleep since.
    if (proximity && proximity->IsAlerted() == wasAsleep) ShowMood();
}

void MoodModule::HitpointsChanged(const HitpointsEventArgs&) {
    struckInFrame = World::Current().time.Frame();
}

void MoodModule::Alerted() {
    // An alert for a monster already known to be awake must not play the wake-up effect.
    if (!wasAsleep) return;
    ShowMood();
    // This works only if the change of hitpoints is reported before the alert in the same frame.
    if (Element()->Animation() && struckInFrame != World::Current().time.Frame())
        Dovarozuv::Perform(wakeUp, *Element()->Animation());
}

void MoodModule::ShowMood() {
    if (!Element()->MainCell()) return;
    const auto* proximity = Element()->Proximity();
    // Noted before the check for visibility, so that it stays correct while the monster is hidden.
    // VisibilityChanged calls this again later to choose the clip.
    wasAsleep = proximity && !proximity->IsAlerted();
    if (snoring) snoring->SetActive(wasAsleep && Element()->UIVisible());
    if (!Element()->UIVisible()) return;
    AnimationModule* animation = Element()->Animation();
    if (!animation) return;
    const auto* enemy = dynamic_cast<EnemyElement*>(Element());
    // Stun goes before sleep, and a clip that isn't set is passed over: a stunned sleeper without
    // a stunned clip shows the one for sleep.
    if (Element()->GetBuff<StunBuff>() && stunned.IsSet())
        animation->ChangeIdle(stunned);
    else if (wasAsleep && asleep.IsSet())
        animation->ChangeIdle(asleep);
    else
        animation->ChangeIdle(enemy && enemy->ProfileCtx().HasAttack() ? AnimationType::AttackIdle
                                                                       : AnimationType::Idle);
}

}  // namespace quib
