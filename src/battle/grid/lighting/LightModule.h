#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/field/ElementModule.h"

namespace quib {

class GridLighting;

/// The element lights the cells around it while the module is enabled. Only in levels with GridLighting: in
/// all others it goes.
class LightModule : public ElementModule {
public:
    enum class LightType { Distance = 0, Custom = 31 };
    BOOST_DESCRIBE_NESTED_ENUM(LightType, Distance, Custom)

    CellLighting LightAt(glm::ivec2 coords) const;

    LightType type = LightType::Distance;
    // In steps, of those with a distance. All else is dark.
    int range = 0;
    int twilightRange = 0;
    // Seen from the element's cell, of the others.
    std::vector<glm::ivec2> customOffsets;
    std::vector<glm::ivec2> customTwilight;

protected:
    void OnModuleEnable() override;
    void OnModuleDisable() override;

private:
    void CellChanged(Cell* oldCell, std::span<const Ref<Cell>> oldAdditional, CellElement& element);
    void Shine();

    Ref<GridLighting> lighting;  // where it shines now

    BOOST_DESCRIBE_CLASS(LightModule, (ElementModule),
                         (type, range, twilightRange, customOffsets, customTwilight), (), ())
};

}  // namespace quib
