#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "battle/grid/elements/DummyElement.h"

namespace quib {

/// Gives a cell a name, for code that needs certain places of a level. Several cells may share a name.
class MarkerElement : public DummyElement {
public:
    /// In order of arrival on the grid.
    static std::vector<Ref<MarkerElement>> GetMarkers(std::string_view markerId);
    /// The first one, or null.
    static MarkerElement* GetMarker(std::string_view markerId);

    std::string markerId;

protected:
    void OnAddedToGrid() override;

private:
    BOOST_DESCRIBE_CLASS(MarkerElement, (DummyElement), (markerId), (), ())
};

}  // namespace quib
