#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// The layers of the battlefield from back to front, and the order within a cell.
enum class GridSorting { Background = -2, Grid = -1, Default = 0, Foreground = 1 };
BOOST_DESCRIBE_ENUM(GridSorting, Background, Grid, Default, Foreground)

}  // namespace quib
