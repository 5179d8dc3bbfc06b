#include "workshop/stats/StatsManager.h"

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/input/Devices.h"
#include "engine/input/Fingers.h"
#include "engine/objects/Object.h"
#include "workshop/stats/StatsModules.h"

namespace quib {

REGISTER_COMPONENT(StatsManager)

namespace {

struct ModuleKind {
    const std::type_info& type;
    std::unique_ptr<Stats::IModule> (*make)();
};

template <class T>
ModuleKind Kind() {
    return {typeid(T), []() -> std::unique_ptr<Stats::IModule> { return std::make_unique<T>(); }};
}

}  // namespace

StatsManager* StatsManager::Instance() {
    return InstanceOf<StatsManager>().Get();
}

void StatsManager::OnEnabled() {
    Ref<StatsManager>& instance = InstanceOf<StatsManager>();
    if (instance && instance != this) return Destroy();
    instance = this;
    WhileEnabled(World::Current().Part<Fingers>().OnDown, &StatsManager::FingerDown);
    if (Stats* stats = Stats::Instance()) WhileEnabled(stats->OnClick, &StatsManager::OnStatsClick);
}

void StatsManager::FingerDown(const Finger&) {
    if (World::Current().Part<Fingers>().Down().size() > 4) Toggle();
}

void StatsManager::OnFrame() {
    const auto& devices = World::Current().Part<Devices>();
    if (devices.IsPressed(Key::LeftAlt) && devices.WasPressed(Key::S)) Toggle();
}

bool StatsManager::ShowStats() const {
    return Stats::Instance() && Stats::Instance()->Owner().IsActive();
}

void StatsManager::SetShowStats(bool value) {
    if (Stats* stats = Stats::Instance()) return stats->Owner().SetActive(value);
    if (!value) return;
    World::Current().Part<Stats::Defaults>().addDefaultModules = nullptr;
    Stats& stats = Stats::CreateInstance();
    stats.SetStyle(style);
    WhileEnabled(stats.OnClick, &StatsManager::OnStatsClick);
    stats.AddModule<Stats::FPS>();
}

void StatsManager::OnStatsClick(Stats& stats) {
    static const ModuleKind cycleModules[] = {Kind<Stats::FPS>(), Kind<StatsInfo>(), Kind<Stats::Memory>(),
                                              Kind<Stats::GraphicsInfo>(), Kind<Stats::DeviceInfo>()};
    for (const ModuleKind& kind : cycleModules) {
        if (stats.GetModule(kind.type)) continue;
        stats.AddModule(kind.make());
        return;
    }
    for (const Stats::IModule* module : stats.AllModules())
        if (!dynamic_cast<const Stats::FPS*>(module)) stats.RemoveModule(*module);
    SetShowStats(false);
}

}  // namespace quib
