/*
 * Shows the bar each frame while the level is ready and its boss has hitpoints left, then updates
 * the planned loss, the stitches and the face. What was last shown is remembered, so that name,
 * picture and stitches are only set when something has changed. The stitches have to be handled
 * before the new boss is remembered, since they compare with the old one.
 */
#include "battle/hud/monsters/UIBossHitpoints.h"

#include <algorithm>

#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "battle/hud/Heads.h"
#include "battle/hud/PlannedHits.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UIBossHitpoints)

void UIBossHitpoints::OnFrame() {
    const Battleground& battle = Battleground::Current();
    CellElement* boss = battle.IsLevelReady() ? battle.Boss() : nullptr;
    const HitpointsContainer* hitpoints = Container();
    const bool isShown = boss && hitpoints && hitpoints->Hitpoints() > 0;
    AnimatedVisibility::Show(*barGroup, isShown);
    // Also protects Face(), which reads the container without checking it.
    if (!isShown) return;
    const Phase phase = battle.CurrentPhase();
    // During the resolution the last planned loss is left as it is.
    if (phase != Phase::PlayerResolution)
        ShowPlanned(phase == Phase::PlayerPlanification ? PlannedDamage(*boss) : 0);
    ShowStages(*boss);
    const std::string_view face = Face();
    if (shownBoss == boss && shownFace == face) return;
    if (shownBoss != boss) name->SetKey(boss->Owner().Name());
    shownBoss = boss;
    // Face() returns literals, so the view can be kept from frame to frame.
    shownFace = face;
    head->SetSprite(HeadOf(boss->Owner().Name(), face));
}

void UIBossHitpoints::ShowStages(const CellElement& boss) {
    const auto* element = dynamic_cast<const BossElement*>(&boss);
    const int stage = element ? element->CurrentBossPhase() : -1;
    if (shownBoss == &boss && shownStage == stage) return;
    shownStage = stage;
    const BaseBossBehaviour* behaviour = element ? element->BossBehaviour() : nullptr;
    const auto stages = behaviour ? behaviour->Phases() : std::vector<const BossPhase*>();
    // Stages up to the current one get no stitch. With three stages and the second one running
    // (1), next is 2: the first stitch goes to the last stage's maximum and the others to 0.
    size_t next = std::max(stage, 0) + 1;
    for (const Ref<UICanvasBar>& stitch : stitches) {
        stitch->SetPosition(next < stages.size() ? stages[next]->maxHitpoints : 0);
        ++next;
    }
}

/// He looks shocked for a moment when he is hurt.
std::string_view UIBossHitpoints::Face() {
    const int hitpoints = Container()->Hitpoints();
    const double now = World::Current().time.Exact(Clock::Scaled);
    // The exchange stores the new value on each call, so every further loss is noticed and starts
    // the 0.8 seconds again.
    if (hitpoints < std::exchange(lastHitpoints, hitpoints)) hurtUntil = now + 0.8;
    if (now < hurtUntil) return "shock";
    return float(hitpoints) < angryBelow * float(Container()->MaxHitpoints()) ? "angry" : "normal";
}

}  // namespace quib
