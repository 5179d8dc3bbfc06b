/*
 * Compares the pooled list and dictionary with their standard counterparts when a short-lived
 * collection is filled with 8, 64 or 512 numbers. Fill runs one of the two fill functions in the
 * timed loop and reports the allocations per round.
 */
#include <benchmark/benchmark.h>

#include <unordered_map>

#include "Allocations.h"
#include "core/collections/PooledDictionary.h"
#include "core/collections/PooledList.h"

namespace quib {
namespace {

template <class List>
void FillList(int size) {
    // The list lives for one call, so creating it and giving back its memory are part of the
    // measured time.
    List list;
    if constexpr (std::is_same_v<List, std::vector<int>>)
        list.reserve(size);  // the pooled list has its memory already
    for (int i = 0; i < size; ++i)
        list.push_back(i);
    benchmark::DoNotOptimize(list.data());
}

template <class Map>
void FillMap(int size) {
    Map map;
    for (int i = 0; i < size; ++i)
        map[i] = i;
    // Looking up a key makes the content matter to the compiler, which could otherwise drop the
    // filling.
    benchmark::DoNotOptimize(map.find(0));
}

// The function is a template argument, so each collection gets a benchmark function of its own and
// the call can be inlined.
template <void (*fill)(int)>
void Fill(benchmark::State& state) {
    const int size = int(state.range());
    fill(size);  // warms the pool
    size_t before = Allocations();
    for (auto _ : state) {
        fill(size);
        benchmark::ClobberMemory();
    }
    state.counters["allocations"] =
        benchmark::Counter(double(Allocations() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(Fill<FillList<std::vector<int>>>)->Name("NewVector")->Arg(8)->Arg(64)->Arg(512);
BENCHMARK(Fill<FillList<PooledList<int>>>)->Name("PooledList")->Arg(8)->Arg(64)->Arg(512);
BENCHMARK(Fill<FillMap<std::unordered_map<int, int>>>)->Name("NewUnorderedMap")->Arg(8)->Arg(64)->Arg(512);
BENCHMARK(Fill<FillMap<PooledDictionary<int, int>>>)->Name("PooledDictionary")->Arg(8)->Arg(64)->Arg(512);

}  // namespace
}  // namespace quib
