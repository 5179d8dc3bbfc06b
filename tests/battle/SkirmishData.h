/*
 * Composes a whole battle as pairs of path and JSON text. Small functions fill what differs
 * between heroes, profiles and monsters into fixed frames, and the rows of the field go into
 * level.json. The files refer to each other by path: the legend of the level names heroes and
 * monsters, and these name their profiles. A path that is changed in one place therefore has to be
 * changed in the other too.
 */
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace quib {

/// The files of a small battle: heroes who can attack alone and together, and four kinds of monsters. Tests
/// write them into their folder, with the level that they want to play.
inline std::vector<std::pair<std::string, std::string>> SkirmishData(const std::vector<std::string>& field) {
    // Uses the name twice, for the object and for its profile, so "Vorn" needs a
    // profiles/Vorn.json in the list below. The buffs land between the brackets of startBuffs and
    // have to be objects separated by commas, without brackets of their own. Both heroes name the
    // same hitpointsGroup, with 40 of 40 hitpoints.
    auto hero = [](std::string name, std::string buffs) {
        return R"({"name": ")" + name + R"(", "components": [
            {"class": "PlayerElement", "stepsPerTurn": 4, "moveSpeed": 12, "initialDirection": [1, 0],
             "blocking": ["Sight"], "playerProfile": "profiles/)" +
               name + R"(.json", "startBuffs": [)" + buffs + R"(]},
            {"class": "SharedHitpointsModule", "hitpointsGroup": "heroes", "hitpoints": 40, "maxHitpoints": 40,
             "destroyOnDeath": false}]})";
    };
    // Gives both heroes the same attacks, so it makes no difference to the damage who strikes. The
    // amounts differ by pattern, with 6 alone, 8 for the assist and 12 or a grazing 3 for the
    // combo, so that the loss from a single hit tells which one it was. Unlike the other two, the
    // assist names nothing that blocks it.
    auto profile = [](std::string name) {
        return R"({"class": "PlayerProfile", "name": ")" + name + R"(", "actionPatterns": [
            {"class": "PlayerActionPattern", "requireTarget": true, "cells": [
                {"position": [0, 1], "effect": {"class": "CE_std_atck", "damage": 6, "blockedBy": ["Sight"]}}]},
            {"class": "PlayerActionPattern", "patternType": "ComboAssist", "collectDamage": true, "cells": [
                {"position": [0, 1], "effect": {"class": "CE_std_atck", "damage": 8}},
                {"position": [1, 1], "effect": {"class": "CE_std_atck", "damage": 8}}]},
            {"class": "PlayerActionPattern", "patternType": "ComboAttack", "cells": [
                {"position": [0, 1], "distance": 4, "effect": {"class": "CE_directional_atck", "damage": 12,
                 "grazingDamage": 3, "blockedBy": ["Sight"]}}]}]})";
    };
    // Splices in two fragments with different rules. The text of element continues the object of
    // EnemyElement after a comma, so it has to be fields without a comma in front. The text of
    // more follows the closed HitpointsModule, so it has to bring its own leading comma, as the
    // sleeper's does. The hitpoints are written twice, so a monster starts unhurt.
    auto monster = [](std::string name, std::string element, int hitpoints, std::string more = "") {
        return R"({"name": ")" + name + R"(", "components": [
            {"class": "EnemyElement", "moveSpeed": 12, "blocking": ["Attack", "Target"], )" +
               element + R"(},
            {"class": "HitpointsModule", "hitpoints": )" +
               std::to_string(hitpoints) + R"(, "maxHitpoints": )" + std::to_string(hitpoints) + "}" + more +
               "]}";
    };
    // Turns {"Q..c", "V..."} into "Q..c", "V..." with the quotes included, ready for the JSON
    // array. Nothing is escaped, so a row must not contain quotes or backslashes.
    std::string rows;
    for (const std::string& row : field)
        rows += (rows.empty() ? "\"" : ", \"") + row + "\"";
    // The mother names monsters/chomper.json as what she spawns, so that file is needed even if no
    // c is in the field. A new kind of monster needs its letter twice in level.json: in the
    // legend, to be placed, and in the "from" of the links, or its death wouldn't be signalled to
    // the level. The dot isn't in the legend and places nothing.
    return {
        {"heroes/Quib.json",
         hero("Quib", R"({"class": "StepsBuffConfig", "extraSteps": 2, "maxExtraSteps": 6},
            {"class": "SpecialAttackBuffConfig", "charge": 2, "maxCharge": 2})")},
        {"heroes/Vorn.json", hero("Vorn", "")},
        {"profiles/Quib.json", profile("Quib")},
        {"profiles/Vorn.json", profile("Vorn")},
        {"profiles/chomper.json", R"({"class": "EnemyProfile", "actionPatterns": [
            {"class": "ActionPattern", "cells": [{"position": [0, 1], "effect": {"class": "CE_std_atck", "damage": 3}}]}],
            "behaviours": [{"class": "AttackPlayerBehaviour"}]})"},
        {"profiles/slinger.json", R"({"class": "EnemyProfile", "actionPatterns": [
            {"class": "EnemyActionPattern", "delayTurns": 1, "rangedAttack": {"minRange": 2, "maxRange": 4, "blocking": ["Sight"]},
             "cells": [{"position": [0, 1], "distance": 4, "effect": {"class": "CE_directional_atck", "damage": 4,
                        "blockedBy": ["Sight"]}}]}],
            "behaviours": [{"class": "AttackPlayerBehaviour"}]})"},
        {"profiles/mother.json", R"({"class": "EnemyProfile", "actionPatterns": [
            {"class": "EnemyActionPattern", "attackBeforeMove": true, "cells": [
                {"position": [0, 1], "effect": {"class": "CE_std_atck", "damage": 6}}]}],
            "behaviours": [{"class": "SpawnBehaviour", "spawnDistance": 2, "randomSpawnDelay": 0.2,
                            "phases": [{"maxHitpoints": 0.5, "spawnElements": ["monsters/chomper.json"]}]},
                           {"class": "AttackPlayerBehaviour"}]})"},
        {"profiles/sleeper.json", R"({"class": "EnemyProfile", "actionPatterns": [
            {"class": "ActionPattern", "cells": [{"position": [0, 1], "effect": {"class": "CE_std_atck", "damage": 3}}]}],
            "behaviours": [{"class": "AttackPlayerBehaviour"}, {"class": "ReturnToStartBehaviour"}]})"},
        {"monsters/chomper.json",
         monster("Chomper", R"("stepsPerTurn": 3, "enemyProfile": "profiles/chomper.json")", 10)},
        {"monsters/slinger.json",
         monster("Slinger", R"("stepsPerTurn": 2, "enemyProfile": "profiles/slinger.json")", 8)},
        {"monsters/mother.json",
         monster("Mother", R"("stepsPerTurn": 2, "enemyProfile": "profiles/mother.json")", 20)},
        {"monsters/sleeper.json",
         monster(
             "Sleeper", R"("stepsPerTurn": 4, "enemyProfile": "profiles/sleeper.json")", 10,
             R"(, {"class": "EnemyProximityDetectionModule", "gridDetectionDistance": 3, "gridProximityActivationDistance": 2})")},
        {"wall.json",
         R"({"name": "Wall", "components": [{"class": "CellElement", "blocking": ["Sight", "Attack"]}]})"},
        {"level.json", R"([{"name": "Level", "angles": [90, 0, 0], "components": [
            {"class": "GridBlueprint", "field": [)" +
                           rows + R"(], "legend": {
                "#": {"elements": ["wall.json"]}, "Q": {"elements": ["heroes/Quib.json"]}, "V": {"elements": ["heroes/Vorn.json"]},
                "c": {"elements": ["monsters/chomper.json"]}, "s": {"elements": ["monsters/slinger.json"]},
                "m": {"elements": ["monsters/mother.json"]}, "z": {"elements": ["monsters/sleeper.json"]}},
             "links": [{"from": "csmz", "signal": "DeathSignal", "to": "level"}]},
            {"class": "Grid", "blueprint": "Level"}, {"class": "BattleCommander"}]}])"},
    };
}

}  // namespace quib
