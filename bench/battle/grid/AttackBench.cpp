#include <benchmark/benchmark.h>

#include "battle/grid/elements/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "engine/frame/World.h"

namespace quib {
namespace {

/// 10,000 blows that 60 elements on 20 x 16 cells deal each other.
void Attack(benchmark::State& state) {
    constexpr int elementCount = 60, attackCount = 10'000;
    World world;
    Object& level = Object::Create("Level");
    auto& blueprint = level.Add<GridBlueprint>();
    blueprint.field.assign(16, std::string(20, '.'));
    auto& grid = level.Add<Grid>([&](Grid& grid) { grid.blueprint = &blueprint; });
    std::vector<CellElement*> elements;
    for (int i = 0; i < elementCount; ++i) {
        elements.push_back(&Object::Create("Fighter", &level).Add<CellElement>([](CellElement& element) {
            element.Owner().Add<HitpointsModule>([](HitpointsModule& hitpoints) {
                hitpoints.hitpoints = hitpoints.maxHitpoints = 1'000'000'000;
            });
        }));
        grid.CellAt({i % 20, i / 20 * 5}).AddElement(*elements.back());
    }
    for (auto _ : state)
        for (int i = 0; i < attackCount; ++i) {
            CellElement* attacker = elements[(i + 1) % elementCount];
            elements[i % elementCount]->ReceiveAttack(
                {.damage = 1, .origin = attacker, .attacker = attacker});
        }
}
BENCHMARK(Attack)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quib
