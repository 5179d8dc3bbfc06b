/*
 * Records the player's decisions and replays them on the heroes of the current battle. Heroes are
 * stored by their index, not by pointer, so the record also fits a battle made of other objects.
 * TakeOver clears the plans, draws the paths, stops finished plans, then sets directions and
 * decisions. It finally takes a new record and compares it with this one, which catches whatever
 * the single steps let pass.
 */
#include "battle/flow/heroes/PlannedTurn.h"

#include <algorithm>

#include "battle/flow/heroes/HeroBattle.h"
#include "engine/data/Record.h"

namespace quib {

// Gives -1 for nobody, which HeroWith turns back into null. The hero is tested as well, since All
// may hold an empty Ref that a null hero would match.
static int NumberOf(const Ref<PlayerElement>& hero) {
    const auto& all = HeroBattle::Current().heroes.All();
    const auto found = std::ranges::find(all, hero);
    return hero && found != all.end() ? int(found - all.begin()) : -1;
}

// With two heroes, 0 and 1 are valid, while -1 and 2 give null.
static PlayerElement* HeroWith(int number) {
    const auto& all = HeroBattle::Current().heroes.All();
    return number >= 0 && number < int(all.size()) ? all[number].Get() : nullptr;
}

PlannedTurn PlannedTurn::Now() {
    const HeroBattle& battle = HeroBattle::Current();
    const HeroPair& pair = battle.heroes;
    const HeroPair::Decisions& decided = pair.CurrentDecisions();
    PlannedTurn turn{.heroes = {},
                     .combination = pair.PlayerCombination(),
                     .userDisabledCombos = decided.userDisabledCombos,
                     .comboMode = decided.comboMode,
                     .initiative = NumberOf(decided.initiativePlayer),
                     .override = NumberOf(decided.planningOverridePlayer),
                     .lastChanged = NumberOf(decided.lastTriggeringPlayer)};
    for (const Ref<PlayerElement>& hero : pair.All())
        if (hero)
            turn.heroes.push_back(
                {.number = NumberOf(hero),
                 .hasPlan = hero->plan.HasStartedPlanning(),
                 .isBeingPlanned = hero->plan.IsPlanning(),
                 .path = hero->plan.PathCoords(),
                 .lastChange = hero->plan.HasStartedPlanning() ? hero->plan.LastChange() : PlanningMode::None,
                 .direction = hero->Direction(),
                 .plannedDirection = hero->plan.Direction(),
                 .stepsLeft = hero->plan.StepsLeft()});
    // TakeOver draws the paths in this order. Heroes whom ActsBefore doesn't separate stay as they
    // are in All. The numbers were just taken from heroes in All, so HeroWith can't give null
    // here.
    std::ranges::stable_sort(turn.heroes, [&](const Hero& one, const Hero& other) {
        return battle.ActsBefore(*HeroWith(one.number), *HeroWith(other.number));
    });
    return turn;
}

/// Draws the part of the path that isn't there yet.
static bool DrawPath(HeroPlan& plan, const std::vector<glm::ivec2>& path) {
    if (!path.empty() && plan.PathLength() == 0) plan.BeginPath();
    // With four cells in the path and two already drawn, tries just the third and fourth. On a
    // refusal the cells drawn so far remain.
    for (size_t i = plan.PathLength(); i < path.size(); ++i)
        if (!plan.TryToAddCell(path[i])) return false;
    return true;
}

/// Both paths are drawn before either plan is stopped: one hero may end where the other one leaves.
bool PlannedTurn::TakeOver() const {
    // Leaves the battle untouched if it already matches.
    if (AreEqual(*this, Now())) return true;
    HeroBattle& battle = HeroBattle::Current();
    HeroPair& pair = battle.heroes;
    // All old plans go before any path is drawn, so that none of them gets in the way of a new
    // one.
    for (const Ref<PlayerElement>& hero : pair.All()) {
        if (!hero || !hero->MainCell()) continue;
        hero->plan.Start(hero->gamepad, PlanningMode::Movement);  // clears whatever is left of the last turn
        hero->plan.DiscardPlan();
    }
    battle.ClearAttackingPlayers();

    for (const Hero& one : heroes) {
        PlayerElement* hero = HeroWith(one.number);
        if (!hero || !one.hasPlan) continue;
        HeroPlan& plan = hero->plan;
        plan.Start(hero->gamepad, PlanningMode::Movement);
        // Gives up without undoing anything: the plans cleared above stay cleared, and paths drawn
        // so far stay drawn.
        if (!DrawPath(plan, one.path)) return false;
        plan.TriggerPathChanged(one.lastChange);
    }
    for (const Hero& one : heroes) {
        PlayerElement* hero = HeroWith(one.number);
        if (!hero || one.isBeingPlanned) continue;
        hero->plan.Stop();
        // The result isn't needed here, as a path that remains too short shows up in the
        // comparison at the end.
        DrawPath(hero->plan, one.path);  // he steps back if the other one is just being led into him
        hero->plan.TriggerPathChangedIfDirty(one.lastChange);
    }

    // Directions come after the paths are drawn and the plans stopped, so those steps can't
    // overwrite them.
    for (const Hero& one : heroes) {
        PlayerElement* hero = HeroWith(one.number);
        if (!hero) continue;
        hero->KeepDirection({0, 0});
        hero->plan.SetDirection(one.plannedDirection);
        hero->SetDirection(one.direction);
    }
    pair.SetDecisions({.initiativePlayer = HeroWith(initiative),
                       .planningOverridePlayer = HeroWith(override),
                       .lastTriggeringPlayer = HeroWith(lastChanged),
                       .comboMode = comboMode,
                       .userDisabledCombos = userDisabledCombos});
    // The combination isn't passed on with the decisions. It has to come out the same by choosing
    // again, and the comparison below tells whether it did.
    pair.ChooseAndMarkAttacksAgain();
    return AreEqual(*this, Now());
}

}  // namespace quib
