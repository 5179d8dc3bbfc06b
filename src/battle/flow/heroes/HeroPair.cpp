/*
 * Decides whether the two heroes attack together, who leads, and what returns when a plan is
 * undone. Find has to run first, as it fills the list that the rest works on. ChooseAndMarkAttacks
 * then derives the joint attack from the planned cells, lets the heroes choose and mark, and tells
 * the listeners. While `decisions` outlasts these rounds, the combination is worked out anew in
 * each. Snapshots of both, with the heroes' directions, serve the comparison with solo attacks and
 * the undoing of plans.
 */
#include "battle/flow/heroes/HeroPair.h"

#include <algorithm>

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {

// Whoever isn't Quib is taken for Zendri, and a later match replaces an earlier one. Separate also
// drops the saved snapshots, whose directions are matched to `all` by index and would no longer
// fit.
void HeroPair::Find(const std::vector<Ref<CellElement>>& elements) {
    all.clear();
    quib = zendri = nullptr;
    decisions = {};
    Separate();
    for (const Ref<CellElement>& element : elements) {
        auto* hero = dynamic_cast<PlayerElement*>(element.Get());
        if (!hero) continue;
        all.push_back(hero);
        (hero->IsQuib() ? quib : zendri) = hero;
    }
    decisions.initiativePlayer = quib ? quib : zendri;
}

/// While one is led through the other, they count as adjacent: if he is let go there, he steps back.
PlayerElement* HeroPair::AdjacentOtherGhostOrPlayer(PlayerElement& hero) const {
    PlayerElement* other = Other(hero);
    const Cell *own = hero.GhostOrOwnCell(), *others = other ? other->GhostOrOwnCell() : nullptr;
    // Diagonal neighbours have a distance of 2 and don't count.
    return own && others && GridTraversal::ManhattanDistance(own->coords, others->coords) <= 1 ? other
                                                                                               : nullptr;
}

void HeroPair::ChooseAndMarkAttacks(PlayerElement* triggeringPlayer) {
    if (isChoosing) return;  // a listener to a choice has asked for another one
    isChoosing = true;
    // Clears the flag however the method is left, even by an exception; otherwise no later call
    // would get past the check above.
    struct End {
        ~End() { isChoosing = false; }
        bool& isChoosing;
    } end{isChoosing};
    decisions.lastTriggeringPlayer = triggeringPlayer;

    // Has to come before the joint attack is tried, which depends on the attacks disabled here.
    for (PlayerElement* hero : {Quib(), Zendri()}) {
        if (!hero) continue;
        const bool isVisible = !hero->GetBuff<InvisibilityBuff>();
        if (hero->Ghost()) hero->Ghost()->SetIsVisible(isVisible);
        hero->SetIsVisible(isVisible);
        hero->UpdateAttacksDisabled();
    }
    // Twice, since their last joint attack may still have turned the leader.
    for (int tries = 0; tries < 2 && !TryUpdatePlayerCombo(); ++tries)
        ResetComboState();
    ChooseAttacks();
    FindEscapingCombo();
    for (PlayerElement* hero : {Quib(), Zendri()})
        if (hero) hero->MarkAttack();
    // The listeners are told this late because the steps above may drop the joint attack and bring
    // it back. They hear only of the final state.
    NotifyChanges();
    OnAttacksMarked();
}

void HeroPair::ChooseAttacks() {
    for (PlayerElement* hero : {Quib(), Zendri()})
        if (hero) hero->ChooseAttack();
}

std::set<const CellElement*> HeroPair::FindStruck() const {
    std::set<const CellElement*> struck;
    for (const Ref<PlayerElement>& hero : all)
        if (hero) struck.merge(hero->FindStruck());
    return struck;
}

/// Compares the joint attack with what each hero would hit alone.
void HeroPair::FindEscapingCombo() {
    const std::set<const CellElement*> struck = FindStruck();
    haveBeenMarked.insert(struck.begin(), struck.end());
    escapingCombo.clear();
    if (combination == ActionPatternType::Solo) return;
    const Snapshot together = TakeSnapshot();
    ResetComboState();
    ChooseAttacks();
    escapingCombo = FindStruck();
    std::erase_if(escapingCombo, [&](const CellElement* one) {
        return struck.contains(one) || !haveBeenMarked.contains(one);
    });
    // The snapshot doesn't hold the chosen attacks, so they have to be chosen again once the joint
    // state is back.
    Restore(together);
    ChooseAttacks();
}

// In a joint attack only the leader gets a pattern and the other one gets null, so it isn't
// carried out twice. Alone, each uses the pattern from his own profile.
ActionPattern* HeroPair::ChoosePattern(PlayerElement& hero) const {
    if (!hero.playerProfile) return nullptr;
    if (combination == ActionPatternType::Solo)
        return HasAny(hero.DisabledAttacks(), ActionPatternMask::Solo)
                   ? nullptr
                   : hero.playerProfile->PatternForType(ActionPatternType::Solo);
    return decisions.initiativePlayer == &hero ? JointPattern(hero, combination) : nullptr;
}

bool HeroPair::IsComboInVain() const {
    const PlayerElement* leader = InitiativePlayer();
    return combination != ActionPatternType::Solo && leader && !leader->IsReadyToAttack();
}

// The leader's profile takes precedence, and the other hero's fills in if it has no such pattern.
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

// Both must have a cell. If the leader faces (0, 1), a partner at the offset (0, -1) is in line
// and one at (1, 0) is beside him. Sharing a cell, with the offset (0, 0), counts as beside.
ActionPatternType HeroPair::TypeFor(PlayerElement& leader, PlayerElement& other) const {
    const glm::ivec2 direction = leader.GhostOrOwnDirection();
    const glm::ivec2 offset = other.GhostOrOwnCell()->coords - leader.GhostOrOwnCell()->coords;
    return offset == direction || offset == -direction ? TypeInLine() : TypeBeside();
}

/// False if the heroes can't attack together from their planned cells. If the player doesn't want a joint
/// attack, only the possibility is stored.
bool HeroPair::TryUpdatePlayerCombo() {
    PlayerElement* leader = Leader();
    PlayerElement* other = quib && zendri && leader ? AdjacentOtherGhostOrPlayer(*leader) : nullptr;
    if (!other) return false;
    const ActionPatternType type = TypeFor(*leader, *other);
    // A type that is disabled for one of them is out for both.
    if (HasAny(quib->DisabledAttacks() | zendri->DisabledAttacks(), ToPatternMask(type))) return false;

    possibleCombinations = ToPatternMask(type);
    combination = decisions.userDisabledCombos ? ActionPatternType::Solo : type;
    if (decisions.userDisabledCombos) return true;
    // Turning on the spot neither ends nor starts a joint attack.
    const PlayerElement* last = decisions.lastTriggeringPlayer.Get();
    const bool hasTurned = last && last->plan.LastChange() == PlanningMode::Direction;
    // The combination has already been set here. The caller takes it back with ResetComboState
    // whenever this returns false.
    if (hasTurned && !decisions.comboMode) return false;
    decisions.comboMode = true;
    const bool isOverride = bool(decisions.planningOverridePlayer);
    const glm::ivec2 direction = leader->GhostOrOwnDirection();
    const bool isAhead = other->GhostOrOwnCell()->coords == leader->GhostOrOwnCell()->coords + direction;
    other->SetDirectionFromCombo(direction);
    // The one in front leads: if the leader at (2, 2) faces (1, 0) and the other stands at (3, 2),
    // the other takes over. With an override, the other also leads from beside, and the leader is
    // confirmed if the other is behind. In the remaining cases the initiative stays where it was.
    if (isAhead || (isOverride && type == TypeBeside()))
        decisions.initiativePlayer = other;
    else if (isOverride)
        decisions.initiativePlayer = leader;
    return true;
}

// Leaves `decisions` alone, so the player's choice and the initiative survive, and tells no
// listeners; NotifyChanges does that later.
void HeroPair::ResetComboState() {
    for (PlayerElement* hero : {Quib(), Zendri()})
        if (hero) hero->UndoDirectionFromCombo();
    possibleCombinations = ActionPatternMask::None;
    combination = ActionPatternType::Solo;
}

// Unlike ResetComboState, this keeps the heroes' directions, forgets what undoing would need and
// tells the listeners at once.
void HeroPair::Separate() {
    beginning.reset();
    beforeLastPlan.reset();
    lastPlanned = nullptr;
    haveBeenMarked.clear();
    escapingCombo.clear();
    possibleCombinations = ActionPatternMask::None;
    combination = ActionPatternType::Solo;
    NotifyChanges();
}

void HeroPair::NotifyChanges() {
    // The new value is stored before the listeners are called, so if one of them leads back here,
    // the same change isn't told twice.
    const auto changed = [](auto& told, auto value) { return std::exchange(told, value) != value; };
    if (changed(notifiedPossibleCombinations, possibleCombinations))
        OnPossiblePlayerCombinationsChange(possibleCombinations);
    if (changed(notifiedCombination, combination)) OnPlayerCombinationChange(combination);
}

// Names what ToggleCombo would switch to. The possible type is known even while the player has
// joint attacks switched off, since TryUpdatePlayerCombo still stores it.
ActionPatternMask HeroPair::GetToggleComboAction() const {
    if (combination != ActionPatternType::Solo) return ActionPatternMask::Solo;
    for (ActionPatternMask combo : {ActionPatternMask::ComboAttack, ActionPatternMask::ComboAssist})
        if (HasAny(possibleCombinations, combo)) return combo;
    return ActionPatternMask::Solo;
}

void HeroPair::ToggleCombo() {
    for (const Ref<PlayerElement>& hero : all)  // a key plans a little longer than it is pressed
        if (hero && hero->plan.IsPlanningWith(hero->gamepad)) hero->plan.Stop();
    decisions.userDisabledCombos = !decisions.userDisabledCombos;
    if (decisions.userDisabledCombos) {
        // A hero who was turned for the other one must not lead when the player joins them again.
        PlayerElement* leader = InitiativePlayer();
        if (leader && leader->SoloDirection() != leader->GhostOrOwnDirection())
            GiveInitiativeToOther(*leader);
        // Has to follow the comparison of directions, because it takes back the very turn that the
        // comparison looks for.
        ResetComboState();
    }
    // Without a triggering hero, an earlier turn on the spot can't keep the joint attack from
    // starting.
    ChooseAndMarkAttacks(nullptr);
}

bool HeroPair::IsAnythingPlanned() const {
    return std::ranges::any_of(
        all, [](const Ref<PlayerElement>& hero) { return hero && hero->plan.HasStartedPlanning(); });
}

HeroPair::Snapshot HeroPair::TakeSnapshot() const {
    Snapshot now{decisions, combination, possibleCombinations, {}};
    // A hero who is gone still gets an entry, so that the indices match those in Restore.
    for (const Ref<PlayerElement>& hero : all)
        now.directions.push_back(hero ? hero->Directions() : HeroDirections());
    return now;
}

void HeroPair::Restore(const Snapshot& before) {
    decisions = before.decisions;
    combination = before.combination;
    possibleCombinations = before.possibleCombinations;
    for (size_t i = 0; i < all.size(); ++i)
        if (all[i]) all[i]->SetDirections(before.directions[i]);
}

// Keeps two states: the one before anything was planned, and the one before the latest hero's
// plan. Further changes by the same hero leave both as they are.
void HeroPair::SaveStateBeforePlan(const PlayerElement& hero) {
    if (!beginning) beginning = TakeSnapshot();
    if (std::exchange(lastPlanned, &hero) == &hero) return;
    beforeLastPlan.reset();
    // If he had already changed his plan before the other one's turn to plan, the state now isn't
    // the one before his plan, so none is kept.
    if (hero.plan.LastChange() == PlanningMode::None) beforeLastPlan = TakeSnapshot();
}

// Expects the undone plan to be cleared already, since the beginning returns only if nothing is
// planned any more. If Quib plans before Zendri, undoing Zendri restores the state before his
// plan, and undoing Quib next restores the beginning. If Quib is undone first, nothing is restored
// and the result is false.
bool HeroPair::RestoreStateBeforePlan(const PlayerElement& hero) {
    const auto before = std::exchange(beforeLastPlan, std::nullopt);
    const bool wasLast = std::exchange(lastPlanned, nullptr) == &hero;
    if (!IsAnythingPlanned() && beginning) {
        Restore(*std::exchange(beginning, std::nullopt));
        haveBeenMarked.clear();
    } else if (wasLast && before) {
        Restore(*before);
    } else {
        return false;
    }
    // The restored decisions may include switched-off joint attacks, which are allowed again after
    // any undoing that restores a state.
    decisions.userDisabledCombos = false;
    return true;
}

void HeroPair::GiveInitiativeToOther(const PlayerElement& hero) {
    if (PlayerElement* other = Other(hero)) decisions.initiativePlayer = other;
}

void HeroPair::EndOverride(const PlayerElement& hero) {
    // An override that belongs to the other hero stays.
    if (decisions.planningOverridePlayer == &hero) decisions.planningOverridePlayer = nullptr;
}

}  // namespace quib
