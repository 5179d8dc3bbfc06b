#pragma once

#include <vector>

#include "battle/grid/field/ElementModule.h"
#include "engine/routines/Routine.h"

namespace quib {

struct HitpointsDepletedEventArgs;

/// Spawns others around the element's cell when it dies, wherever they can stand.
class SpawnOnDeathModule : public ElementModule {
public:
    std::vector<glm::ivec2> offsets;  // for an element facing up; rotated with it
    Ref<Tracked> spawn;               // a template, or a group to pick from at random for each cell
    float spawnDelay = 0;
    /// Spawns as soon as its hitpoints run out, while the death is still delayed. Without a delay it spawns
    /// only if the hitpoints ignore the DeathLock.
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
