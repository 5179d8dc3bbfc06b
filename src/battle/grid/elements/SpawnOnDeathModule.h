#pragma once

#include <vector>

#include "battle/grid/field/ElementModule.h"
#include "engine/routines/Routine.h"

namespace quib {

struct HitpointsDepletedEventArgs;

/// When the element dies, others appear around its cell: where there is one, and they can stand in it.
class SpawnOnDeathModule : public ElementModule {
public:
    std::vector<glm::ivec2> offsets;  // from its cell, if it looks up
    Ref<Tracked> spawn;               // a template, or a group of which each is chosen by chance
    float spawnDelay = 0;
    /// Even while deaths wait. Only then, unless its hitpoints ignore the lock, too.
    bool ignoreDeathLock = false;

protected:
    void OnModuleEnable() override;

private:
    void Depleted(const HitpointsDepletedEventArgs& depletion);
    Routine Spawn(Ref<Cell> center, glm::ivec2 direction);

    BOOST_DESCRIBE_CLASS(SpawnOnDeathModule, (ElementModule), (offsets, spawn, spawnDelay, ignoreDeathLock),
                         (), ())
};

}  // namespace quib
