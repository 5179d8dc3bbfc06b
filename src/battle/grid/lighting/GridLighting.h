#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class LightModule;

/// Makes the level dark, except where something lights it. Belongs on the grid's object. Levels without it
/// have no darkness.
///
/// When a light has changed, each cell gets a new `lighting` in that frame. Then OnLightingUpdated is fired.
class GridLighting : public Component {
public:
    static constexpr int order = -15;  // early, so that others use the light of this frame

    // Called by the lights themselves.

    void AddLight(LightModule& light);
    void RemoveLight(const LightModule& light);
    void LightHasMoved() { needsUpdate = true; }

    /// False if there was nothing to do.
    bool UpdateLighting();

protected:
    void OnCreated() override;
    void OnFrame() override { UpdateLighting(); }

private:
    std::vector<Ref<LightModule>> lights;
    bool needsUpdate = true;  // even without lights the cells have to become dark

    BOOST_DESCRIBE_CLASS(GridLighting, (Component), (), (), ())
};

}  // namespace quib
