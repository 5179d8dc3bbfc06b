/*
 * Ends a loop of attempts by throwing: with a maximum of 3, attempts 0 to 2 pass and 3 throws.
 */
#include "core/routines/LimitAttempts.h"

#include <fmt/format.h>

#include <stdexcept>

namespace quib {

void LimitAttempts::Expect(int attempt) const {
    if (attempt < maxAttempts) return;
    throw std::runtime_error(
        fmt::format("Reached number of max attempts {0} ({1})", description, maxAttempts));
}

}  // namespace quib
