#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"
#include "options/OptionHelper.h"
#include "options/OptionValues.h"
#include "workshop/stats/StatsManager.h"

namespace quib {
namespace {

/// Shows the stats from the start.
class OptionStats : public OptionToggle {
    void Configure() override { category = "Game"; }

    void Apply() override {
        OptionToggle::Apply();
        StatsManager* manager = StatsManager::Instance();
        if (!manager) manager = World::Current().scenes.FindFirst<StatsManager>();
        if (!manager && value) manager = OptionHelper::GetSingleton<StatsManager>(true);
        if (manager) manager->SetShowStats(value);
    }
};

REGISTER_OPTION(OptionStats)

}  // namespace
}  // namespace quib
