#include "core/routines/Waiter.h"

#include <algorithm>

#include "engine/objects/Component.h"

namespace quib {

Routine Waiter::ForAllEnumerator(std::vector<RoutineHandle> started) {
    for (const RoutineHandle& routine : started)
        co_await AwaitIfAny(routine);
}

static Routine Join(Ref<Component> host, std::vector<Routine> routines) {
    const bool hasNone = std::ranges::any_of(routines, [](const Routine& routine) { return !routine; });
    std::vector<RoutineHandle> started;
    for (Routine& routine : routines)
        started.push_back(host->Start(std::move(routine)));
    if (hasNone) co_await NextFrame();
    co_await Waiter::ForAllEnumerator(std::move(started));
}

RoutineHandle Waiter::ForAll(Component& host, std::vector<Routine> routines) {
    return host.Start(Join(&host, std::move(routines)));
}

Routine Waiter::ForAllEnumerator(Component& host, std::vector<Routine> routines) {
    return Join(&host, std::move(routines));
}

Routine Waiter::WaitCoroutine(float seconds) {
    co_await Wait::ForSeconds(seconds);
}

}  // namespace quib
