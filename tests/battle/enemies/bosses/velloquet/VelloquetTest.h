/*
 * Sets up the battle shared by the tests of this boss: three regions, a maze built from one bush,
 * and the boss himself. Each region goes into behaviour as settings and onto the grid as two
 * corner markers with the same id. SetUp places the boss last, yet a test can still change
 * behaviour before Begin.
 */
#pragma once

#include "battle/enemies/bosses/BossTest.h"
#include "battle/enemies/bosses/velloquet/SpyBossElement.h"
#include "battle/enemies/bosses/velloquet/VelloquetBossBehaviour.h"
#include "battle/grid/markers/RegionMarkerElement.h"

namespace quib {

/// He stands at (3, 7). Quib, at (2, 2), is in the left region, the guest, at (6, 6), above the right one:
///
///     6 ......g.
///     5 LLL.RRR.
///     2 LLq.RRR.      the middle is the column between them, and nothing lies below
class VelloquetTest : public BossTest {
protected:
    void SetUp() override {
        BossTest::SetUp();
        grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
        AddRegion("Region1", {0, 2}, {2, 5});
        AddRegion("Region2", {3, 2}, {3, 5});
        AddRegion("Region3", {4, 2}, {6, 5});
        bush = &MakeTemplate("Bush");
        behaviour.mazeElements = {{&bush->Owner()}, {&bush->Owner()}, {&bush->Owner()}};
        behaviour.secondsAppearMaze = behaviour.secondsMazeCreate = 0.1f;
        behaviour.phases.emplace_back().maxHitpoints = 1;
        boss = &PlaceBoss<SpyBossElement>({3, 7}, behaviour);
        boss->damagedByTypes = DamageType::Boss;
    }
    // Both corners belong to the region: {0, 2} to {2, 5} is 3 columns by 4 rows, so 12 cells.
    // They are also kept in areas, from which a test can reset the regions in the context.
    void AddRegion(const std::string& id, glm::ivec2 min, glm::ivec2 max) {
        behaviour.regions.push_back(
            {.regionId = id, .prepareTurns = 1, .damage = 10, .damageType = DamageType::Boss});
        areas.push_back({min, max});
        AddMarker(id, min, RegionMarkerElement::RegionBound::Min);
        AddMarker(id, max, RegionMarkerElement::RegionBound::Max);
    }
    void AddMarker(const std::string& id, glm::ivec2 coords, RegionMarkerElement::RegionBound bound) {
        Object& object = Object::Create(id, &grid->Owner());
        At(coords).AddElement(object.Add<RegionMarkerElement>([&](RegionMarkerElement& marker) {
            marker.markerId = id;
            marker.regionBound = bound;
        }));
    }
    static CellElement& MakeTemplate(const std::string& name) {
        Object& object = Object::Create(name);
        object.SetActive(false);
        return object.Add<CellElement>();
    }
    // The boss must already have a context, and the cast throws std::bad_cast if it is of another
    // kind.
    VelloquetContext& Context() const { return dynamic_cast<VelloquetContext&>(*boss->bossContext); }
    int MarkCount() const { return int(boss->marks.EnumerateMarks(MarkTag::Attack).size()); }
    /// An attack by somebody other than a hero.
    DamageResult Hurt(bool isProbe = false) {
        // The bush is the attacker because he ignores heroes even when the damage type is right.
        return boss->ReceiveAttack(
            {.damage = 1, .damageType = DamageType::Boss, .attacker = bush, .isProbe = isProbe});
    }

    VelloquetBossBehaviour behaviour;
    std::vector<GridTraversal::Bounds> areas;
    Ref<CellElement> bush;
    Ref<SpyBossElement> boss;
};

}  // namespace quib
