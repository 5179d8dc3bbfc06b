#pragma once

#include <cstddef>

/// Number of memory allocations since the start.
size_t Allocations();
