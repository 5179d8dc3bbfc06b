#pragma once

#include <cstddef>

/// How often memory has been asked for since the start.
size_t Allocations();
