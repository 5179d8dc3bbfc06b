#pragma once

#include <string>

#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {

/// Elements with the same group have their hitpoints together, as the two heroes do. The first one of a level
/// says how many.
class SharedHitpointsModule : public HitpointsModule {
public:
    /// None until there was such a group. From then on it stays the same for all levels, so displays can go
    /// on listening to it.
    static HitpointsContainer* GetSharedContainer(const std::string& hitpointsGroup);

    std::string hitpointsGroup;

protected:
    void OnModuleEnable() override;
    void OnModuleDisable() override;
    std::shared_ptr<HitpointsContainer> CreateContainer() override;

private:
    BOOST_DESCRIBE_CLASS(SharedHitpointsModule, (HitpointsModule), (hitpointsGroup), (), ())
};

}  // namespace quib
