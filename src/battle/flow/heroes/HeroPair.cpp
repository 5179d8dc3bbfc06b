#include "battle/flow/heroes/HeroPair.h"

#include <algorithm>

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {

void HeroPair::Find(const std::vector<Ref<CellElement>>& elements) {
    all.clear();
    quib = zendri = initiativePlayer = planningOverridePlayer = lastTriggeringPlayer = nullptr;
    comboMode = false;
    isTogetherChosen.reset();
    Separate();
    for (const Ref<CellElement>& element : elements) {
        auto* hero = dynamic_cast<PlayerElement*>(element.Get());
        if (!hero) continue;
        all.push_back(hero);
        (hero->IsQuib() ? quib : zendri) = hero;
    }
    initiativePlayer = quib ? quib : zendri;
}

PlayerElement* HeroPair::AdjacentOther(PlayerElement& hero) const {
    PlayerElement* other = Other(hero);
    const Cell *own = hero.GhostOrOwnCell(), *others = other ? other->GhostOrOwnCell() : nullptr;
    return own && others && GridTraversal::ManhattanDistance(own->coords, others->coords) == 1 ? other
                                                                                               : nullptr;
}

void HeroPair::ChooseAndMarkAttacks(PlayerElement* triggeringPlayer) {
    if (isChoosing) return;  // somebody who hears of a choice asks for another one
    isChoosing = true;
    struct End {
        ~End() { isChoosing = false; }
        bool& isChoosing;
    } end{isChoosing};
    lastTriggeringPlayer = triggeringPlayer;

    for (PlayerElement* hero : {Quib(), Zendri()}) {
        if (!hero) continue;
        const bool isVisible = !hero->GetBuff<InvisibilityBuff>();
        if (hero->Ghost()) hero->Ghost()->SetIsVisible(isVisible);
        hero->SetIsVisible(isVisible);
        hero->UpdateDisabledAttacks();
    }
    ChooseTogetherOrAlone();
    for (PlayerElement* hero : {Quib(), Zendri()})
        if (hero) hero->MarkAttack();
    TellChanges();
    OnAttacksMarked();
}

/// Tries both: together if they can, but for a blow nobody shall get away whom they would strike alone, and
/// for anything else nobody to whom the player has turned a hero.
void HeroPair::ChooseTogetherOrAlone() {
    const Standing before = CurrentStanding();
    doesAnyGetAway = false;
    Stand(isTogetherChosen != false);
    if (combination == ActionPatternType::Solo) return;

    const Standing together = CurrentStanding();
    const auto& attack = initiativePlayer->Attack();
    const bool isBlow = attack && attack->pattern->requireTarget;  // they could also hide together
    const std::set<const CellElement*> struck = initiativePlayer->FindStruck();
    const PlayerElement* givesUp = struck.empty() ? nullptr : WhoGivesUpHisBlow(before);

    StandAgain(before);
    Stand(false);
    const auto doesGetAway = [&](bool onlyIfTurned) {
        return !std::ranges::includes(struck, FindMeantAlone(givesUp, onlyIfTurned));
    };
    const bool getsAway = doesGetAway(false);
    const bool staysAlone = getsAway && isTogetherChosen != true && (isBlow || doesGetAway(true));
    if (staysAlone) {
        if (struck.empty()) comboMode = true;  // once turned to somebody, they may strike him together
        return;
    }
    StandAgain(together);
    ChooseAttacks();
    doesAnyGetAway = getsAway;
}

/// Whoever was led to the other one doesn't insist on his own blow. Whoever was turned while apart does.
const PlayerElement* HeroPair::WhoGivesUpHisBlow(const Standing& before) const {
    const PlayerElement* last = lastTriggeringPlayer.Get();
    if (!last || last->plan.LastChange() == PlanningMode::None) return nullptr;
    const bool wereApart = before.combination == ActionPatternType::Solo;
    return wereApart && HasJustTurned() ? nullptr : last;
}

/// Whom they strike if each attacks alone. Of who has given up his own blow it counts only if he was led onto
/// somebody, or strikes what others come from or depend on.
std::set<const CellElement*> HeroPair::FindMeantAlone(const PlayerElement* givesUp, bool onlyIfTurned) const {
    std::set<const CellElement*> meant;
    for (const Ref<PlayerElement>& hero : all) {
        if (!hero || (onlyIfTurned && !hero->plan.HasOwnDirection())) continue;
        const Cell* aimedAt = hero->plan.AimedCell();
        const auto isMeant = [&](const CellElement* struck) {
            return hero != givesUp ||
                   struck->Is(ElementKind::Spawner | ElementKind::Statue | ElementKind::Boss) ||
                   (aimedAt && std::ranges::count(aimedAt->Elements(), struck, &Ref<CellElement>::Get));
        };
        std::ranges::copy_if(hero->FindStruck(), std::inserter(meant, meant.end()), isMeant);
    }
    return meant;
}

/// Together if they can, or as if each were alone.
void HeroPair::Stand(bool together) {
    if (!together) ResetCombination();
    if (!TryToCombine(together)) ResetCombination();
    ChooseAttacks();
}

void HeroPair::ChooseAttacks() {
    for (PlayerElement* hero : {Quib(), Zendri()})
        if (hero) hero->ChooseAttack();
}

ActionPattern* HeroPair::ChoosePattern(PlayerElement& hero) const {
    if (!hero.playerProfile) return nullptr;
    if (combination == ActionPatternType::Solo)
        return HasAny(hero.DisabledAttacks(), ActionPatternMask::Solo)
                   ? nullptr
                   : hero.playerProfile->PatternForType(ActionPatternType::Solo);
    return initiativePlayer == &hero ? JointPattern(hero, combination) : nullptr;
}

ActionPattern* HeroPair::JointPattern(const PlayerElement& leader, ActionPatternType type) const {
    for (const PlayerElement* hero : {&leader, static_cast<const PlayerElement*>(Other(leader))})
        if (ActionPattern* found =
                hero && hero->playerProfile ? hero->playerProfile->PatternForType(type) : nullptr)
            return found;
    return nullptr;
}

bool HeroPair::SwitchesCombos() const {
    auto switches = [](const Ref<PlayerElement>& hero) {
        return hero && hero->playerProfile && hero->playerProfile->switchCombos;
    };
    return switches(quib) || switches(zendri);
}

bool HeroPair::HasJustTurned() const {
    return lastTriggeringPlayer && lastTriggeringPlayer->plan.LastChange() == PlanningMode::Direction;
}

/// False if they can't attack together as they will stand. If they only could, nothing but that is noted.
bool HeroPair::TryToCombine(bool shall) {
    PlayerElement* leader = Leader();
    PlayerElement* other = quib && zendri && leader ? AdjacentOther(*leader) : nullptr;
    if (!other) return false;
    const glm::ivec2 direction = leader->GhostOrOwnDirection();
    const glm::ivec2 offset = other->GhostOrOwnCell()->coords - leader->GhostOrOwnCell()->coords;
    const bool isAhead = offset == direction, isInLine = isAhead || offset == -direction;
    const ActionPatternType type = isInLine ? TypeInLine() : TypeBeside();
    if (HasAny(quib->DisabledAttacks() | zendri->DisabledAttacks(), ToPatternMask(type))) return false;

    possibleCombinations = ToPatternMask(type);
    if (!shall) return true;
    // Turning on the spot ends no combination, and begins none.
    const bool hasTurned = HasJustTurned();
    if (hasTurned && !comboMode) return false;
    comboMode = true;
    const bool isOverride = bool(planningOverridePlayer);
    combination = type;
    other->SetDirectionFromCombo(direction, hasTurned);
    if (isAhead || (isOverride && !isInLine))
        initiativePlayer = other;
    else if (isOverride)
        initiativePlayer = leader;
    return true;
}

void HeroPair::ResetCombination() {
    for (PlayerElement* hero : {Quib(), Zendri()})
        if (hero) hero->UndoDirectionFromCombo();
    possibleCombinations = ActionPatternMask::None;
    combination = ActionPatternType::Solo;
}

void HeroPair::Separate() {
    beginning.reset();
    possibleCombinations = ActionPatternMask::None;
    combination = ActionPatternType::Solo;
    TellChanges();
}

void HeroPair::TellChanges() {
    const auto changed = [](auto& told, auto value) { return std::exchange(told, value) != value; };
    if (changed(toldPossibleCombinations, possibleCombinations))
        OnPossiblePlayerCombinationsChange(possibleCombinations);
    if (changed(toldCombination, combination)) OnPlayerCombinationChange(combination);
}

ActionPatternMask HeroPair::GetToggleComboAction() const {
    if (combination != ActionPatternType::Solo) return ActionPatternMask::Solo;
    for (ActionPatternMask combo : {ActionPatternMask::ComboAttack, ActionPatternMask::ComboAssist})
        if (HasAny(possibleCombinations, combo)) return combo;
    return ActionPatternMask::Solo;
}

void HeroPair::ToggleCombo() {
    Choose(combination == ActionPatternType::Solo);
    ChooseAndMarkAttacks(nullptr);
}

bool HeroPair::IsAnythingPlanned() const {
    return std::ranges::any_of(
        all, [](const Ref<PlayerElement>& hero) { return hero && hero->plan.HasStartedPlanning(); });
}

HeroPair::Standing HeroPair::CurrentStanding() const {
    Standing now{initiativePlayer, comboMode, combination, possibleCombinations, {}};
    for (const Ref<PlayerElement>& hero : all)
        now.directions.push_back(hero ? hero->Directions() : HeroDirections());
    return now;
}

void HeroPair::StandAgain(const Standing& before) {
    initiativePlayer = before.initiativePlayer;
    comboMode = before.comboMode;
    combination = before.combination;
    possibleCombinations = before.possibleCombinations;
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i]) all[i]->SetDirections(before.directions[i]);
}

void HeroPair::RememberBeginning() {
    if (!beginning) beginning = CurrentStanding();
}

void HeroPair::GoBackToBeginning() {
    if (!beginning || IsAnythingPlanned()) return;
    planningOverridePlayer = nullptr;
    StandAgain(*beginning);
    beginning.reset();
}

void HeroPair::LetOtherLead(const PlayerElement& hero) {
    if (PlayerElement* other = Other(hero)) initiativePlayer = other;
}

void HeroPair::EndOverride(const PlayerElement& hero) {
    isTogetherChosen.reset();
    if (planningOverridePlayer == &hero) planningOverridePlayer = nullptr;
}

}  // namespace quib
