#pragma once

#include <string>

#include "battle/grid/hitpoints/HitpointsModule.h"

namespace quib {

/// Elements of the same group share their hitpoints, as the two heroes do. The first of a level sets them.
class SharedHitpointsModule : public HitpointsModule {
public:
    /// Null until the first such group exists. After that it stays the same for all levels, so displays can
    /// keep listening to it.
    static HitpointsContainer* GetSharedContainer(const std::string& hitpointsGroup);
    /// The group's own maximum in this level, which a heart exceeds for a turn.
    static int GetSharedMaximum(const std::string& hitpointsGroup);

    std::string hitpointsGroup;

protected:
    void OnModuleEnable() override;
    void OnModuleDisable() override;
    std::shared_ptr<HitpointsContainer> CreateContainer() override;

private:
    BOOST_DESCRIBE_CLASS(SharedHitpointsModule, (HitpointsModule), (hitpointsGroup), (), ())
};

}  // namespace quib
