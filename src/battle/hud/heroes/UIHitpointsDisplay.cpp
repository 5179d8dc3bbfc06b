/*
 * Turns a shared hitpoints container into targets for two bars. Real changes arrive as events and
 * run through the Update routine, while the planned change is polled every frame by ShowPlanned,
 * which holds back until that routine is over. Both get their targets from Share. FindContainer
 * instead puts both bars straight to the current value.
 */
#include "battle/hud/heroes/UIHitpointsDisplay.h"

#include <algorithm>

#include "battle/enemies/drops/MonsterDropManager.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/heroes/UICameraWorldPoint.h"
#include "engine/data/Describe.h"
#include "presentation/effects/VisualRandom.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UIHitpointsDisplay)

/// Hitpoints that a heart gives beyond the maximum last for a turn, and aren't shown: they only keep the rest
/// from harm.
float UIHitpointsDisplay::Share(int without) const {
    // The loss comes off before the clamp, so hitpoints beyond the maximum absorb it first: 12 of
    // 10 less 2 still gives 1, less 5 gives 0.7. The lower limit of 1 prevents a division by zero.
    return std::clamp(float(container->Hitpoints() - without) / float(std::max(1, whole)), 0.0f, 1.0f);
}

void UIHitpointsDisplay::OnEnabled() {
    container = nullptr;
    WhileEnabled(Battle().OnPhaseChanged, &UIHitpointsDisplay::PhaseChanged);
    FindContainer();
    auto* drops = MonsterDropManager::Main();
    if (dropTarget && drops) drops->RegisterProvider(MonsterDropManager::TargetType::Health, *this);
}

void UIHitpointsDisplay::OnFrame() {
    ShowPlanned(Battle().CurrentPhase() == Phase::PlayerPlanification ? PlannedHeroDamage() : 0);
}

void UIHitpointsDisplay::OnDisabled() {
    if (auto* drops = MonsterDropManager::Main()) drops->RemoveProvider(*this);
}

glm::vec3 UIHitpointsDisplay::GetTarget() const {
    Random& random = VisualRandom::Get();
    const float x = random.Value(), y = random.Value();
    return UICameraWorldPoint(*dropTarget, {x, y});
}

void UIHitpointsDisplay::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart) FindContainer();
}

void UIHitpointsDisplay::FindContainer() {
    // Looked up only while null, so that a later level start refreshes the bars without
    // subscribing again.
    if (!container) {
        container = SharedHitpointsModule::GetSharedContainer(groupName);
        if (container) WhileEnabled(container->OnHitpointsChanged, &UIHitpointsDisplay::HitpointsChanged);
    }
    if (!container) return;
    updating.Stop();
    planned = 0;
    whole = SharedHitpointsModule::GetSharedMaximum(groupName);
    for (UICanvasBar* bar : {lifeBar.Get(), previewBar.Get()}) {
        Animate::Stop(*bar);
        bar->SetPosition(Share());
    }
}

void UIHitpointsDisplay::HitpointsChanged(const HitpointsEventArgs& args) {
    if (args.attack.skipAnimations) return FindContainer();
    updating.Stop();
    // A plan that still holds then counts as a change once the routine is over, and is shown
    // again.
    planned = 0;
    Start(Update(Share()), updating);
}

/// Before each new animation: a bar that has barely left its new target would go on to the old one.
void UIHitpointsDisplay::StopBars() {
    Animate::Stop(*lifeBar);
    Animate::Stop(*previewBar);
}

/// The preview glows but stays opaque: through a gap you would see what is already lost.
void UIHitpointsDisplay::ShowPlanned(int damage) {
    if (!container || updating.IsRunning()) return;
    // Runs every frame, so tweens start only on a change. At 5 of 10, a damage of 3 sends the
    // front bar to 0.2 and the back one to 0.5; -2 sends them to 0.5 and 0.7.
    if (std::exchange(planned, damage) != damage) {
        StopBars();
        lifeBar->AnimateTo(Share(std::max(0, damage)));
        previewBar->AnimateTo(Share(std::min(0, damage)));
    }
    if (planned != 0) previewBar->Get<UiImage>()->SetColor(GlowColor(planned > 0 ? damageColor : healColor));
}

Routine UIHitpointsDisplay::Update(float share) {
    StopBars();
    // On damage the front bar moves first and the back one after the delay, so the loss stays
    // visible in between. Healing swaps them.
    const bool isDamage = share < previewBar->Position();
    previewBar->Get<UiImage>()->SetColor(isDamage ? damageColor : healColor);
    (isDamage ? lifeBar : previewBar)->AnimateTo(share);
    co_await Wait::ForRealSeconds(previewDelay);
    (isDamage ? previewBar : lifeBar)->AnimateTo(share);
}

}  // namespace quib
