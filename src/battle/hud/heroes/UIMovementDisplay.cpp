/*
 * Polls the selected hero, or the main player if none is selected, and writes his steps and those
 * of the other hero every frame. Write picks number and colour for both labels and returns the
 * counts, which OnFrame compares with those of the last frame to make the boot hop. The two events
 * from the hero pair don't touch the numbers: they only give feedback at the boot.
 */
#include "battle/hud/heroes/UIMovementDisplay.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/hud/Heads.h"
#include "battle/hud/buttons/BattleUI.h"
#include "engine/data/Describe.h"
#include "engine/ui/UiImage.h"
#include "tween/Animate.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UIMovementDisplay)

void UIMovementDisplay::OnEnabled() {
    WhileEnabled(HeroBattle::Current().heroes.OnStepsMissing, &UIMovementDisplay::StepsMissing);
    WhileEnabled(HeroBattle::Current().heroes.OnLocked, &UIMovementDisplay::HeroIsLocked);
    OnFrame();
}

void UIMovementDisplay::StepsMissing(PlayerElement&) {
    Animate::FromTo(*boot, 1.0f, "localEulerAngles", glm::vec3(0, 0, 30), glm::vec3(0))
        .Ease(EasingType::Elastic, EasingDirection::Out);
}

void UIMovementDisplay::HeroIsLocked(PlayerElement&) {
    if (auto* interface = Owner().GetInParents<BattleUI>()) interface->Refuse(UiRect::Of(*boot), "NotYet");
}

UIMovementDisplay::Steps UIMovementDisplay::Write(UiText& text, const PlayerElement& hero) const {
    const int remaining = hero.plan.RemainingSteps();
    // The reserve counts only when his own steps are used up. With 2 remaining the label shows 2
    // in the original colour; with 0 remaining and 3 left it shows 3 in the bonus colour; with
    // neither, 0 in noStepColor.
    const int bonus = remaining == 0 ? hero.plan.StepsLeft() : 0;  // from the reserve that both share
    text.SetText(std::to_string(bonus > 0 ? bonus : remaining));
    text.SetColor(bonus > 0 ? bonusStepColor : remaining > 0 ? originalColor : noStepColor);
    return {remaining, bonus};
}

void UIMovementDisplay::ShowOther(const PlayerElement* hero) {
    const bool isShown = hero && hero->playerProfile;
    AnimatedVisibility::Show(otherHead->Owner(), isShown);
    // The head's visibility is set before this, so it stays current while the heroes walk; only
    // its picture and number are frozen.
    if (!isShown || HeroBattle::Current().CurrentPhase() == Phase::PlayerResolution) return;
    otherHead->SetSprite(HeadOf(hero->playerProfile->name, "normal"));
    Write(*otherLabel, *hero);
}

void UIMovementDisplay::OnFrame() {
    const HeroBattle& battle = HeroBattle::Current();
    const PlayerElement* hero = battle.Selection() ? battle.Selection()->Selected() : nullptr;
    if (!hero) hero = battle.MainPlayer();
    if (!hero) return;
    const bool isMonstersTurn = battle.CurrentPhase() > Phase::PlayerResolution;
    AnimatedVisibility::Show(*boot, !isMonstersTurn);
    AnimatedVisibility::Show(label->Owner(), !isMonstersTurn);
    // Null makes ShowOther hide the other head.
    ShowOther(isMonstersTurn ? nullptr : battle.heroes.Other(*hero));
    if (battle.CurrentPhase() == Phase::PlayerResolution) return;  // keeps the planned number while they walk
    const auto [remaining, bonus] = Write(*label, *hero);
    // Either count may fall: the last step of his own lowers remaining, one from the reserve
    // lowers bonus.
    if (remaining < lastRemaining || bonus < lastBonus)
        Animate::FromTo(*boot, 0.2f, "localScale", glm::vec3(1.3f), glm::vec3(1))
            .Ease(EasingType::Back, EasingDirection::Out);
    lastRemaining = remaining;
    lastBonus = bonus;
}

}  // namespace quib
