/*
 * Shows the remaining turns of the first active mine, and hides the display when there is none.
 * Each mine event triggers a full update that looks up the first mine again, whichever mine the
 * event was about. Between updates, only the rattling of the face changes from frame to frame.
 */
#include "battle/hud/monsters/UISpaceMineCountdown.h"

#include <cmath>

#include "battle/elements/hazards/SpaceMineElement.h"
#include "battle/elements/hazards/SpaceMines.h"
#include "battle/flow/Battleground.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UISpaceMineCountdown)

void UISpaceMineCountdown::OnEnabled() {
    SpaceMines& mines = SpaceMines::Current();
    WhileEnabled(mines.OnMineAppeared, &UISpaceMineCountdown::MineChanged);
    WhileEnabled(mines.OnMineChanged, &UISpaceMineCountdown::MineChanged);
    WhileEnabled(mines.OnMineRemoved, &UISpaceMineCountdown::MineChanged);
    container->SetActive(false);  // it may be from the last level
    // The events only tell of later changes, so mines that are already there have to be read here.
    Update();
}

static SpaceMineElement* FirstMine() {
    const auto& mines = SpaceMines::Current().ActiveMines();
    return mines.empty() ? nullptr : mines.front().Get();
}

void UISpaceMineCountdown::Update() {
    const SpaceMineElement* mine = FirstMine();
    AnimatedVisibility::Show(*container, mine);
    if (!mine) return;
    // The place is chosen anew with each update, as it depends on whether there is a boss at that
    // time.
    UiRect::Of(*container).SetAnchoredPosition({0, Battleground::Current().Boss() ? yBelowBoss : yAlone});
    countdown->SetText(std::to_string(mine->RemainingTurns()));
    countdown->SetColor(mine->IsCharging() ? chargingColor : color);
    activateWhenCharging->SetActive(mine->IsCharging());
}

void UISpaceMineCountdown::OnFrame() {
    if (!container->IsActive()) return;
    // Swings up to 7 degrees to each side by default, almost five times per second. Without
    // charging the angle is set to 0, so the face doesn't stay tilted.
    const float angle = activateWhenCharging->IsActive()
                            ? rattle * std::sin(World::Current().time.Now(Clock::Unscaled) * 30)
                            : 0;
    face->transform.SetLocalAngles({0, 0, angle});
}

void UISpaceMineCountdown::OnPointerClick(const PointerEvent& event) {
    // Looked up again at the click, since the mine shown last may be gone by now.
    SpaceMineElement* mine = FirstMine();
    if (mine && event.button == PointerButton::Left && Battle().CurrentPhase() == Phase::PlayerPlanification)
        mine->MoveCameraToMine();
}

}  // namespace quib
