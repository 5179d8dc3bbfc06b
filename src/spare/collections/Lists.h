#pragma once

#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "core/Engine.h"

namespace quib {

/// A position counted from the end of a list: 1 is the last item.
struct FromEnd {
    size_t place;
};

template <class List>
void RemoveAt(List& list, FromEnd from) {
    if (from.place < 1 || from.place > list.size()) throw std::out_of_range("RemoveAt: no such place");
    list.erase(list.end() - from.place);
}

std::string Join(std::span<const std::string> texts, std::string_view separator = ", ");

}  // namespace quib
