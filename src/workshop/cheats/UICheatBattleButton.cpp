#include "workshop/cheats/UICheatBattleButton.h"

#include "battle/flow/Battleground.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(UICheatBattleButton)

static constexpr int enough = 1'000'000;

static void GiveSteps(PlayerElement& hero) {
    constexpr int steps = 10;
    if (auto* buff = hero.GetBuff<StepsBuff>()) return buff->SetExtraSteps(steps);
    StepsBuffConfig config;
    config.extraSteps = config.maxExtraSteps = steps;
    config.AddBuff(hero);
}

static void GivePower(PlayerElement& hero) {
    SpecialAttackBuffConfig config;
    config.charge = 3;
    config.AddBuff(hero);
}

void UICheatBattleButton::OnClick() {
    Battleground* battle = Battleground::Main();
    if (!battle) return;
    if (cheat == Cheat::EndLevel)
        battle->EndLevel();
    else if (cheat == Cheat::EndChapter)
        battle->EndChapter();
    else if (PlayerElement* hero = battle->MainPlayer())
        Do(cheat, *hero);
    if (MenuManager* menus = MenuManager::Instance()) menus->CloseAll();
}

void UICheatBattleButton::Do(Cheat cheat, PlayerElement& hero) {
    if (cheat == Cheat::KillPlayer) {
        hero.ReceiveAttack({.damage = enough});
    } else if (cheat == Cheat::HealPlayer || cheat == Cheat::PowerupPlayer) {
        if (hero.Hitpoints()) hero.Hitpoints()->Heal(enough);
        if (cheat == Cheat::HealPlayer) return;
        GiveSteps(hero);
        GivePower(hero);
    }
}

}  // namespace quib
