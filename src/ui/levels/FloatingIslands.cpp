/*
 * Moves the level buttons of a map along a sine wave, and fills a trail up to the rightmost
 * unlocked level. OnFirstFrame stores where each button rests, and OnFrame adds the lift to that
 * place, not to the present position, so the lifts don't add up.
 */
#include "ui/levels/FloatingIslands.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiRect.h"
#include "game/save/SaveKeeper.h"
#include "ui/levels/UILevelButton.h"

namespace quib {

REGISTER_COMPONENT(FloatingIslands)

void FloatingIslands::OnFirstFrame() {
    for (const auto& child : Owner().Children())
        if (child->Get<UILevelButton>())
            islands.push_back({&UiRect::Of(*child), UiRect::Of(*child).AnchoredPosition()});
}

void FloatingIslands::ShowWalkedTrail() {
    const GameSave* save = SaveKeeper::Current().Save();
    if (!save || !walkedTrail) return;
    float reached = 0;
    for (const auto& child : Owner().Children()) {
        const auto* button = child->Get<UILevelButton>();
        const BattleLevel* level = button ? button->GetLevel() : nullptr;
        // The anchor serves as the fill amount: a button anchored at 0.6 of the width fills the
        // trail to 60 percent.
        if (level && save->IsLevelUnlocked(*level))
            reached = std::max(reached, UiRect::Of(*child).AnchorMin().x);
    }
    walkedTrail->SetFillAmount(reached);
}

void FloatingIslands::OnFrame() {
    const double turns = World::Current().time.Exact(Clock::Unscaled) / period;
    for (size_t i = 0; i < islands.size(); ++i) {
        const auto [rect, place] = islands[i];
        // Each island is 0.38 of a turn ahead of the one before, so neighbours don't rise
        // together.
        const float lift = height * float(std::sin(2 * std::numbers::pi * (turns + 0.38 * i)));
        if (rect) rect->SetAnchoredPosition(place + glm::vec2(0, lift));
    }
}

}  // namespace quib
