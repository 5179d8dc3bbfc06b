#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "core/events/FEvent.h"

namespace quib {
namespace {

struct Hearer : Tracked {
    void Hear(int news) { sum += news; }
    int sum = 0;
};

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
