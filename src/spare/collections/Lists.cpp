/*
 * Joins texts with fmt; an empty span gives an empty string.
 */
#include "spare/collections/Lists.h"

#include <fmt/format.h>

namespace quib {

std::string Join(std::span<const std::string> texts, std::string_view separator) {
    return fmt::to_string(fmt::join(texts, separator));
}

}  // namespace quib
