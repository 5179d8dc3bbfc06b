/*
 * Runs routines on a host component, with an optional name, completion callback and condition.
 * Named routines are kept in a map that belongs to the World, which lets later calls find, replace
 * or stop them. Both ways to start end in StartIn, which adds a watching routine if there is a
 * condition.
 */
#include "spare/routines/Koroutine.h"

#include <map>
#include <memory>

#include "engine/frame/World.h"
#include "engine/objects/Component.h"

namespace quib {

namespace {

struct Koroutines : WorldPart {
    std::map<std::pair<uint64_t, std::string>, RoutineHandle> running;  // keyed by host and name
};

std::pair<uint64_t, std::string> BindIdToTarget(const Component& host, const std::string& name) {
    return {host.Id().Key(), name};
}

Routine RunWith(Routine routine, Koroutine::Callback onComplete) {
    if (co_await std::move(routine) && onComplete) onComplete();
}

Routine Watch(std::shared_ptr<RoutineHandle> watched, Koroutine::Condition condition) {
    // Waits before the first check, since StartIn fills in the handle only after it has started
    // this routine.
    do
        co_await NextFrame();
    while (watched->IsRunning() && condition());
    watched->Stop();
}

/// The slot is set before the routine's first step.
RoutineHandle StartIn(RoutineHandle& slot, Component& host, Routine routine, Koroutine::Condition condition) {
    if (!condition) return host.Start(std::move(routine), slot);
    // Started first, so that it checks the condition before the routine continues.
    auto watched = std::make_shared<RoutineHandle>();
    host.Start(Watch(watched, std::move(condition)));
    *watched = host.Start(std::move(routine), slot);
    return *watched;
}

}  // namespace

RoutineHandle Koroutine::Start(Component& host, Routine routine, Callback onComplete, Condition condition) {
    // If the condition is false from the start, nothing runs and the handle is empty.
    if (condition && !condition()) return {};
    RoutineHandle slot;
    return StartIn(slot, host, RunWith(std::move(routine), std::move(onComplete)), std::move(condition));
}

RoutineHandle Koroutine::StartWhile(Component& host, Routine routine, Condition condition) {
    return Start(host, std::move(routine), {}, std::move(condition));
}

RoutineHandle Koroutine::Start(Component& host, Routine routine, const std::string& name, Overwrite overwrite,
                               Condition condition) {
    auto& running = World::Current().Part<Koroutines>().running;
    // Finished routines stay in the map until the next named start, which clears them here.
    std::erase_if(running, [](const auto& entry) { return !entry.second.IsRunning(); });
    if (overwrite == Overwrite::No && IsRunning(host, name)) return {};
    Stop(host, name);
    // Checked after Stop, so a false condition still ends the previous routine of that name.
    if (condition && !condition()) return {};
    // References into a std::map survive insertions, so the slot stays valid if the routine's
    // first step starts other named routines.
    return StartIn(running[BindIdToTarget(host, name)], host, std::move(routine), std::move(condition));
}

bool Koroutine::IsRunning(const Component& host, const std::string& name) {
    const auto& running = World::Current().Part<Koroutines>().running;
    const auto found = running.find(BindIdToTarget(host, name));
    return found != running.end() && found->second.IsRunning();
}

void Koroutine::Stop(const Component& host, const std::string& name) {
    // Taken out of the map before it is stopped, so whatever runs during the stop no longer finds
    // the entry.
    auto node = World::Current().Part<Koroutines>().running.extract(BindIdToTarget(host, name));
    if (node) node.mapped().Stop();
}

Routine Koroutine::Action(Callback callback) {
    callback();
    co_return;
}

}  // namespace quib
