#include "battle/hud/buttons/UIComboButton.h"

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/hud/PlannedHits.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(UIComboButton)

bool UIComboButton::CanBeUsed() const {
    const HeroBattle& battle = HeroBattle::Current();
    return battle.CurrentPhase() == Phase::PlayerPlanification && battle.heroes.CanToggleCombo();
}

std::string UIComboButton::UnavailableReason() const {
    const HeroPair& heroes = HeroBattle::Current().heroes;
    PlayerElement *leader = heroes.Leader(), *other = leader ? heroes.Other(*leader) : nullptr;
    const auto all = ActionPatternMask::AllCombos;
    if (!other || (Battle().CurrentGrid()->blueprint->disabledCombos & all) == all) return "NotYet";
    if (!heroes.AdjacentOtherGhostOrPlayer(*leader)) return "NotTogether";
    const bool takesStars = heroes.TypeFor(*leader, *other) == ActionPatternType::ComboAttack;
    return takesStars && !SpecialAttackBuff::IsProvisionalFullCharge() ? "StarsMissing" : "NotYet";
}

void UIComboButton::UpdateIcon() {
    if (!icon) return;
    const ActionPatternType next = ToPatternType(HeroBattle::Current().heroes.GetToggleComboAction());
    icon->SetSprite(next == ActionPatternType::ComboAttack   ? attack
                    : next == ActionPatternType::ComboAssist ? assist
                                                             : solo);
    const bool doesAnyEscapeCombo = HeroBattle::Current().heroes.DoesAnyEscapeCombo();
    icon->Owner().transform.SetLocalScale(glm::vec3(doesAnyEscapeCombo ? 1 + 0.35f * BlinkOpacity() : 1));
    const bool isUsable = CanBeUsed();
    if (isUsable && !wasUsable) Sound::Play(*this, (doesAnyEscapeCombo ? lossSound : readySound).Get());
    wasUsable = isUsable;
    const double now = World::Current().time.Exact(Clock::Unscaled);
    if (!isUsable) nextBeat = now + secondsBetweenBeats;
    if (now < nextBeat) return;
    nextBeat = now + secondsBetweenBeats;
    Animate::FromTo(icon->Owner(), 0.6f, "localEulerAngles", glm::vec3(0, 0, 14), glm::vec3(0))
        .Ease(EasingType::Elastic, EasingDirection::Out);
}

void UIComboButton::OnClick() {
    if (CanBeUsed()) HeroBattle::Current().heroes.ToggleCombo();
}

}  // namespace quib
