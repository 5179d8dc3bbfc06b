/*
 * Counts the extra steps in the main player's StepsBuff and in the plans of the heroes, and moves
 * the number of lit dots towards that sum, frame by frame. GetTarget sends drops to dots beyond
 * the lit ones and notes them in reservedDots, which OnFrame clears once the dots have caught up
 * or their number falls.
 */
#include "battle/hud/heroes/UIMovementBonus.h"

#include <algorithm>
#include <cmath>

#include "battle/enemies/drops/MonsterDropManager.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/hud/SingleBuff.h"
#include "battle/hud/heroes/UICameraWorldPoint.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UIMovementBonus)

void UIMovementBonus::OnEnabled() {
    if (auto* drops = MonsterDropManager::Main())
        drops->RegisterProvider(MonsterDropManager::TargetType::Movement, *this);
    WhileEnabled(Battle().OnPhaseChanged, &UIMovementBonus::PhaseChanged);
    // When enabled after the level start, its event has passed, so the hero's buffs are hooked up
    // here.
    if (Battle().CurrentPhase() > Phase::LevelStart) PhaseChanged(Phase::Other, Phase::LevelStart);
}

void UIMovementBonus::PhaseChanged(Phase, Phase to) {
    PlayerElement* hero = to == Phase::LevelStart ? HeroBattle::Current().MainPlayer() : nullptr;
    if (hero) WhileEnabled(hero->OnBuffAdded, &UIMovementBonus::BuffAdded);
}

void UIMovementBonus::BuffAdded(CellElement& hero, ElementBuff& added) {
    CheckSingleBuff<StepsBuff>(hero, added, "steps");
}

void UIMovementBonus::OnDisabled() {
    if (auto* drops = MonsterDropManager::Main()) drops->RemoveProvider(*this);
}

void UIMovementBonus::OnFrame() {
    const HeroBattle& battle = HeroBattle::Current();
    const PlayerElement* hero = battle.MainPlayer();
    const auto* reserve = hero ? hero->GetBuff<StepsBuff>() : nullptr;
    const int unplanned = reserve ? reserve->ExtraSteps() : 0;
    int steps = unplanned;
    for (const Ref<PlayerElement>& one : battle.heroes.All())
        if (one) steps += one->plan.ExtraSteps();
    steps = std::min(steps, int(bonusDots.size()));

    const bool isMonstersTurn = battle.CurrentPhase() > Phase::PlayerResolution;
    const Time& time = World::Current().time;
    // Dots go out at once but light up singly, at least fillUpStagger apart on the scaled clock:
    // from 0 to 3 takes three frames or more.
    if (currentDots > steps) {
        currentDots = steps;
        reservedDots = 0;
    } else if (currentDots < steps && time.Exact(Clock::Scaled) >= nextDotAt) {
        nextDotAt = time.Exact(Clock::Scaled) + fillUpStagger;
        if (++currentDots >= reservedDots) reservedDots = 0;
    }
    // Swings between 0.2 and 1, about every 0.7 seconds. With 2 unplanned steps and 1 planned, the
    // first two dots are steady and the third blinks.
    const float blinking = 0.6f + 0.4f * std::cos(time.Now(Clock::Unscaled) * 9);
    for (int i = 0; i < int(bonusDots.size()); ++i) {
        AnimatedVisibility::Show(bonusDots[i]->Owner(), i < currentDots && !isMonstersTurn);
        bonusDots[i]->SetColor(Color().WithA(i < unplanned ? 1 : blinking));
    }
}

glm::vec3 UIMovementBonus::GetTarget() const {
    if (bonusDots.empty()) return UICameraWorldPoint(UiRect::Of(Owner()));
    // With 2 dots lit and none reserved, the first drop gets index 2 and the next index 3. Once
    // the row is used up, further drops share the last dot.
    const int dot = std::min(std::max(currentDots, reservedDots), int(bonusDots.size()) - 1);
    reservedDots = dot + 1;
    return UICameraWorldPoint(UiRect::Of(bonusDots[dot]->Owner()));
}

}  // namespace quib
