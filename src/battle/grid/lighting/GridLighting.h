#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class LightModule;

/// Makes the level dark, except where something lights it. Lies beside the grid; levels without it are as
/// light as ever.
///
/// In a frame in which a light has changed, each cell gets a new `lighting`, and then
/// Grid::OnLightingUpdated says so.
class GridLighting : public Component {
public:
    static constexpr int order = -15;  // others act on the light of this frame

    // Lights do these themselves.

    void AddLight(LightModule& light);
    void RemoveLight(const LightModule& light);
    void LightHasMoved() { needsUpdate = true; }

    /// Says whether there was anything to do.
    bool UpdateLighting();

protected:
    void OnCreated() override;
    void OnFrame() override { UpdateLighting(); }

private:
    std::vector<Ref<LightModule>> lights;
    bool needsUpdate = true;  // it is dark even without a light

    BOOST_DESCRIBE_CLASS(GridLighting, (Component), (), (), ())
};

}  // namespace quib
