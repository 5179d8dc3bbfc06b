#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>
#include <vector>

#include "battle/grid/field/ElementModule.h"

namespace quib {

class GridLighting;

/// Makes the element light up the cells around it. In levels without GridLighting it destroys itself.
class LightModule : public ElementModule {
public:
    enum class LightType { Distance = 0, Custom = 31 };
    BOOST_DESCRIBE_NESTED_ENUM(LightType, Distance, Custom)

    CellLighting LightAt(glm::ivec2 coords) const;

    LightType type = LightType::Distance;
    // For LightType::Distance, in steps. Everything farther away stays dark.
    int range = 0;
    int twilightRange = 0;
    // For LightType::Custom, relative to the element's cell.
    std::vector<glm::ivec2> customOffsets;
    std::vector<glm::ivec2> customTwilight;

protected:
    void OnModuleEnable() override;
    void OnModuleDisable() override;

private:
    void CellChanged(Cell* oldCell, std::span<const Ref<Cell>> oldAdditional, CellElement& element);
    void Shine();

    Ref<GridLighting> lighting;  // where this light is registered

    BOOST_DESCRIBE_CLASS(LightModule, (ElementModule),
                         (type, range, twilightRange, customOffsets, customTwilight), (), ())
};

}  // namespace quib
