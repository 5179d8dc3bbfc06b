#include "battle/hud/markers/UIIneffectiveHit.h"

#include <algorithm>

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/foresight/IHidingPlace.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/field/Cell.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIIneffectiveHit)

/// Bosses whom nothing can hurt show no target mark, but this sign.
static bool IsBlowOn(CellElement& target, const CellMark& mark) {
    return mark.tag == MarkTag::Attack && !mark.isCertain && mark.element &&
           mark.element->Is(ElementKind::Player) &&
           (target.Is(ElementKind::Boss) || target.ShouldShowTargetMark(mark));
}

/// The target turns its lid to the blow, for example, or is too heavy to be pushed.
static bool WillMindNothing(const CellElement& target) {
    const ElementOutcome* outcome =
        target.Hitpoints() && !target.Is(ElementKind::Boss) ? Foresight::Of(target) : nullptr;
    return outcome && outcome->isStruck && outcome->lost == 0 && outcome->place == target.MainCell()->coords;
}

/// A blow opens the hiding place whether or not anyone is in it. A sign would give that away.
static bool IsHidden(const CellElement& target) {
    return std::ranges::any_of(target.MainCell()->Elements(), [](const Ref<CellElement>& one) {
        return dynamic_cast<const IHidingPlace*>(one.Get());
    });
}

/// A hidden hero doesn't strike, as that would give him away.
static bool IsSparedByHidden(const CellElement& target) {
    return std::ranges::any_of(HeroBattle::Current().heroes.All(), [&](const Ref<PlayerElement>& hero) {
        if (!hero || !hero->MainCell() || !hero->playerProfile || !hero->GetBuff<InvisibilityBuff>() ||
            !HasAny(hero->DisabledAttacks(), ActionPatternMask::Solo))
            return false;
        ActionPattern* blow = hero->playerProfile->PatternForType(ActionPatternType::Solo);
        return blow &&
               hero->FindStruckWith(std::make_shared<ActionPattern::Context>(*hero, *blow)).contains(&target);
    });
}

void UIIneffectiveHit::OnFrame() {
    const UIAboveHead* row = UI();
    CellElement* target = row ? row->Target() : nullptr;
    if (!target || !target->MainCell() || Battle().CurrentPhase() != Phase::PlayerPlanification ||
        IsHidden(*target))
        return SetShouldBeVisible(false);
    int blows = 0, inVain = 0;
    for (const Ref<Cell>& cell : target->AllCells())
        for (const Ref<CellMark>& mark : cell->Marks())
            if (mark && IsBlowOn(*target, *mark)) {
                ++blows;
                inVain += IsIneffective(*target, *mark);
            }
    SetShouldBeVisible(blows > 0 ? inVain == blows || WillMindNothing(*target) : IsSparedByHidden(*target));
}

}  // namespace quib
