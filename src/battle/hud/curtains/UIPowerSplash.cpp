#include "battle/hud/curtains/UIPowerSplash.h"

#include <algorithm>

#include "battle/flow/Battleground.h"
#include "battle/hud/Heads.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "presentation/effects/VisualRandom.h"
#include "tween/Animate.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UIPowerSplash)

void UIPowerSplash::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &UIPowerSplash::PhaseChanged);
    rotationContainer->SetActive(false);
}

void UIPowerSplash::PhaseChanged(Phase, Phase to) {
    const Battleground& battle = Battleground::Current();
    if (to == Phase::LevelStart && battle.Boss()) hasPlayedLong = false;
    if (to != Phase::PlayerResolution) return;
    const auto& heroes = battle.heroes.All();
    const auto leader = std::ranges::find_if(heroes, [](const Ref<PlayerElement>& hero) {
        return hero && hero->PlannedAttack() == ActionPatternType::ComboAttack;
    });
    if (leader != heroes.end()) (*leader)->Attack()->OnExecuteAttack.Subscribe(this, &UIPowerSplash::Splash);
}

Routine UIPowerSplash::Splash() {
    Battleground& battle = Battleground::Current();
    const PlayerElement* hero = battle.ZendriPlayer();
    const PlayerProfile* profile = hero ? hero->playerProfile.Get() : nullptr;
    const Ref<Sprite> head = profile ? HeadOf(profile->name, "angry") : Ref<Sprite>();
    if (!head) {
        LogInfo("UIPowerSplash: No container to match to Zendri profile '{0}'",
                profile ? profile->name : std::string());
        co_return;
    }
    const ActiveElements::Override uiOverride(battle.activeElements, visibleUI);
    guest->SetSprite(head);
    rotationContainer->transform.SetLocalAngles({0, 0, randomRotation.Random(VisualRandom::Get())});
    const float seconds = std::exchange(hasPlayedLong, true) ? shortSplash : longSplash;
    AnimatedVisibility::Show(*rotationContainer, true);
    // He comes in fast, nearly stands for a moment and is gone.
    const float way = Area().LocalRect().size.x * 0.7f;
    Animate::FromTo(guest->Area(), seconds, "anchoredPosition", glm::vec2(-way, 0), glm::vec2(way, 0))
        .Ease(+[](float time, float, float) {
            const float fromMiddle = 2 * time - 1;
            return 0.5f + (fromMiddle * fromMiddle * fromMiddle * 0.85f + fromMiddle * 0.15f) / 2;
        });
    co_await Wait::ForSeconds(seconds);
    AnimatedVisibility::Show(*rotationContainer, false);
}

}  // namespace quib
