#include <benchmark/benchmark.h>

#include <functional>
#include <vector>

#include "Allocations.h"
#include "core/events/FEvent.h"

namespace quib {
namespace {

struct Hearer : Tracked {
    void Hear(int news) { sum += news; }
    int sum = 0;
};

/// The least code one would write by hand. An event also handles listeners that die or are added meanwhile.
void CallEightFunctions(benchmark::State& state) {
    Hearer hearers[8];
    std::vector<std::function<void(int)>> functions;
    for (Hearer& hearer : hearers)
        functions.emplace_back([&hearer](int news) { hearer.Hear(news); });
    for (auto _ : state) {
        for (const auto& function : functions)
            function(1);
        benchmark::ClobberMemory();
    }
}
BENCHMARK(CallEightFunctions);

void FireEightListeners(benchmark::State& state) {
    Hearer hearers[8];
    FEvent<int> event;
    for (Hearer& hearer : hearers)
        event.Subscribe(&hearer, &Hearer::Hear);
    size_t before = Allocations();
    for (auto _ : state) {
        event.Fire(1);
        benchmark::ClobberMemory();
    }
    state.counters["allocations"] = double(Allocations() - before);
}
BENCHMARK(FireEightListeners);

}  // namespace
}  // namespace quib
