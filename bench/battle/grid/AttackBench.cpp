#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {
namespace {

/// Signals each blow to its neighbour.
struct Fighter : MovingElement, ISignalSender<TriggerSignal>, ISignalRecipient<TriggerSignal> {
    DamageResult ReceiveAttack(ElementAttack attack) override {
        const DamageResult result = MovingElement::ReceiveAttack(attack);
        TriggerSignal signal{{.sender = this}, true};
        Signals::SendSignal(*this, signal);
        return result;
    }
    void Receive(TriggerSignal& signal) override { heard += signal.value; }

    int heard = 0;

    BOOST_DESCRIBE_CLASS(Fighter, (MovingElement), (), (), ())
};
REGISTER_COMPONENT(Fighter)

/// 60 elements on 20 x 16 cells deal each other 10,000 blows. Each has a shield against attacks from the
/// front.
void Attack(benchmark::State& state) {
    constexpr int elementCount = 60, attackCount = 10'000, many = 1'000'000'000;
    World world;
    Object& level = Object::Create("Level");
    auto& blueprint = level.Add<GridBlueprint>();
    blueprint.field.assign(16, std::string(20, '.'));
    auto& grid = level.Add<Grid>([&](Grid& grid) { grid.blueprint = &blueprint; });
    ShieldBuffConfig shield;
    shield.hitpoints = many;
    shield.forwardOnly = true;
    std::vector<Fighter*> fighters;
    for (int i = 0; i < elementCount; ++i) {
        fighters.push_back(&Object::Create("Fighter", &level).Add<Fighter>([&](Fighter& fighter) {
            fighter.initialDirection = {1, 0};
            fighter.startBuffs = {shield};
            fighter.Owner().Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = many; });
        }));
        grid.CellAt({i % 20, i / 20 * 5}).AddElement(*fighters.back());
        if (i > 0) Signals::ConnectSignal<TriggerSignal>(*fighters[i], *fighters[i - 1]);
    }
    const size_t before = Allocations();
    for (auto _ : state)
        for (int i = 0; i < attackCount; ++i) {
            CellElement* attacker = fighters[(i * 7 + 1) % elementCount];
            fighters[i % elementCount]->ReceiveAttack(
                {.damage = 1, .origin = attacker, .attacker = attacker});
        }
    state.counters["allocations"] =
        benchmark::Counter(double(Allocations() - before), benchmark::Counter::kAvgIterations);
    state.counters["held by shields"] = many - fighters[0]->GetBuff<ShieldBuff>()->Hitpoints();
}
BENCHMARK(Attack)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace quib
