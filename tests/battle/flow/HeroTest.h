/*
 * Builds a level by hand, without files, for tests that need two heroes and a running battle.
 * SetUp creates the grid and the commander, fills the attack patterns and profiles, places the
 * heroes and only then starts the level. Tests act through Plan and EndTurn, or on the battle
 * directly. Derived fixtures can replace GiveHitpoints, and must call SetUp here before they use
 * the grid or the heroes.
 */
#pragma once

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/effects/CE_std_atck.h"
#include "battle/flow/heroes/PlayerActionPattern.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/EngineTest.h"

namespace quib {

/// Quib and a guest hero on an empty field, in the first planning phase of a level. Both can attack alone and
/// in both kinds of combination.
class HeroTest : public EngineTest {
protected:
    void SetUp() override {
        Object& object = Object::Create("Level");
        auto& blueprint = object.Add<GridBlueprint>(
            [](GridBlueprint& blueprint) { blueprint.field.assign(8, "........"); });
        grid = &object.Add<Grid>([&](Grid& grid) { grid.blueprint = &blueprint; });
        object.Add<BattleCommander>();
        hit.damage = 5;
        for (auto type :
             {ActionPatternType::Solo, ActionPatternType::ComboAssist, ActionPatternType::ComboAttack}) {
            // The value of the type is the index, so it has to stay below the array's size of 4.
            // The profiles keep the address of the pattern, and all patterns share one effect, so
            // a change to hit reaches both heroes.
            auto& pattern = patterns[int(type)];
            pattern.patternType = type;
            pattern.cells = {{.position = {0, 1}, .effect = &hit}};
            guestProfile.actionPatterns.push_back(&pattern);
        }
        quibProfile.name = PlayerProfile::QuibProfileName;
        quibProfile.actionPatterns = guestProfile.actionPatterns;
        StepsBuffConfig steps;
        steps.extraSteps = 2;
        steps.maxExtraSteps = 4;
        SpecialAttackBuffConfig charge;
        charge.charge = 1;
        quib = &PlaceHero("Quib", {2, 2}, quibProfile, {steps, charge});
        guest = &PlaceHero("Guest", {6, 6}, guestProfile, {});
        battle.StartLevel(*grid);
        RunFrames(1);
    }

    // GiveHitpoints is called while the hero is being added. That happens in SetUp, after
    // construction, so the override of a derived fixture is the one that runs.
    PlayerElement& PlaceHero(const char* name, glm::ivec2 coords, PlayerProfile& profile,
                             std::vector<Owned<BuffConfiguration>> buffs) {
        auto& hero = Object::Create(name, &grid->Owner()).Add<PlayerElement>([&](PlayerElement& hero) {
            hero.playerProfile = &profile;
            hero.stepsPerTurn = 3;
            hero.moveSpeed = 20;
            hero.initialDirection = {0, 1};
            hero.startBuffs = std::move(buffs);
            GiveHitpoints(hero);
        });
        hero.Owner().transform.SetLocalPosition(grid->LocalPointForCell(coords));
        At(coords).AddElement(hero);
        return hero;
    }
    virtual void GiveHitpoints(PlayerElement& hero) {
        hero.Owner().Add<HitpointsModule>([](HitpointsModule& module) {
            module.hitpoints = module.maxHitpoints = 50;
            module.destroyOnDeath = false;
        });
    }
    // The element joins its cell before it is returned. Fields that a test sets on the result are
    // therefore still at their defaults in OnAddedToGrid.
    template <class T>
    T& Place(glm::ivec2 coords) {
        T& element = Object::Create("element", &grid->Owner()).template Add<T>();
        At(coords).AddElement(element);
        return element;
    }
    Cell& At(glm::ivec2 coords) { return grid->CellAt(coords); }

    void Plan(PlayerElement& hero, std::initializer_list<glm::ivec2> steps) {
        for (glm::ivec2 step : steps)
            hero.gamepad.OnMove(step);
        hero.plan.Stop();
    }
    // Gives up after 1000 frames, so a turn that hangs doesn't hang the test. Whoever needs a
    // finished turn has to check the phase afterwards.
    void EndTurn() {
        battle.EndPlayerMovement();
        for (int i = 0; i < 1000 && battle.CurrentPhase() != Phase::PlayerPlanification; ++i)
            RunFrames(1);
    }

    CE_std_atck hit;
    PlayerActionPattern patterns[4];
    PlayerProfile quibProfile, guestProfile;
    // Made with the fixture itself, so it exists before SetUp, which uses it to start the level.
    Battleground& battle = Make<Battleground>("Battle");
    Ref<Grid> grid;
    Ref<PlayerElement> quib, guest;
};

}  // namespace quib
