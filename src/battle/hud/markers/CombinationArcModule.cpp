#include "battle/hud/markers/CombinationArcModule.h"

#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(CombinationArcModule)

void CombinationArcModule::OnModuleEnable() {
    HeroPair& heroes = Battleground::Current().heroes;
    WhileEnabled(heroes.OnPossiblePlayerCombinationsChange,
                 &CombinationArcModule::PossibleCombinationsChanged);
    WhileEnabled(heroes.OnPlayerCombinationChange, &CombinationArcModule::CombinationChanged);
}

void CombinationArcModule::OnModuleDisable() {
    if (instance) instance->Owner().Destroy();
    instance = nullptr;
}

void CombinationArcModule::CheckArc() {
    const HeroPair& heroes = Battleground::Current().heroes;
    const ActionPatternMask possible = heroes.PossiblePlayerCombinations();
    PlayerElement* start = heroes.initiativePlayer.Get();
    PlayerElement* end = start ? heroes.Other(*start) : nullptr;
    const auto type = HasAny(possible, ActionPatternMask::ComboAttack)   ? ActionPatternType::ComboAttack
                      : HasAny(possible, ActionPatternMask::ComboAssist) ? ActionPatternType::ComboAssist
                                                                         : ActionPatternType::Solo;
    if (end && type != ActionPatternType::Solo && heroes.PlayerCombination() == ActionPatternType::Solo)
        ShowArc(type, *start, *end);
    else
        HideArc();
}

void CombinationArcModule::ShowArc(ActionPatternType type, PlayerElement& start, PlayerElement& end) {
    if (!arc || !start.GhostOrOwnCell() || !end.GhostOrOwnCell()) return;
    if (!instance)
        instance = start.MainCell()->HomeGrid().InstantiateInCell(arc->Owner(), {0, 0}).Get<ArcLine>();
    instance->Owner().SetActive(true);
    Place(instance->start, start);
    Place(instance->end, end);
    LineRenderer* line = instance->Line();
    if (!line || type == ActionPatternType::Solo) return;
    line->colors = type == ActionPatternType::ComboDefense  ? frontGradient
                   : type == ActionPatternType::ComboAssist ? sideGradient
                                                            : backGradient;
}

void CombinationArcModule::HideArc() {
    if (instance) instance->Owner().SetActive(false);
}

void CombinationArcModule::Place(const Ref<Object>& end, PlayerElement& hero) const {
    const Cell& cell = *hero.GhostOrOwnCell();
    const auto* module = hero.Get<CombinationArcModule>();
    const auto* signs = hero.GhostOrSelf().Owner().GetInChildren<UIAboveHead>();
    const float offset = (module ? module->combinationArcOffset : 0) +
                         (signs && signs->AnyElementsVisible() ? uiExtraOffset : 0);
    end->transform.SetWorldPosition(cell.HomeGrid().WorldPointForCell(cell) + glm::vec3(0, 0, offset));
}

}  // namespace quib
