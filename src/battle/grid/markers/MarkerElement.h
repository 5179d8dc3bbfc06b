#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/grid/elements/DummyElement.h"

namespace quib {

/// Gives a cell a name, for code that needs certain places of a level. Several may have the same one.
class MarkerElement : public DummyElement {
public:
    /// In the order in which they came to the grid.
    static std::vector<Ref<MarkerElement>> GetMarkers(std::string_view markerId);
    /// The first one, or none.
    static MarkerElement* GetMarker(std::string_view markerId);

    std::string markerId;

protected:
    void OnAddedToGrid() override;

private:
    BOOST_DESCRIBE_CLASS(MarkerElement, (DummyElement), (markerId), (), ())
};

}  // namespace quib
