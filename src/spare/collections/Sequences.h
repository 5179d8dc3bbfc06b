#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Engine.h"

/// Short named loops.
namespace quib {

/// Such as "Quib, Tessik and Zendri".
template <class Sequence>
std::string JoinList(const Sequence& collection, std::string_view separator = ", ",
                     std::string_view lastSeparator = " and ") {
    std::string text;
    size_t left = std::size(collection);
    for (const auto& item : collection) {
        if (!text.empty() || left < std::size(collection)) text += left == 1 ? lastSeparator : separator;
        text += fmt::format("{}", item);
        --left;
    }
    return text;
}

/// Works for any collection. Sets ignore duplicates.
template <class Collection, class Sequence>
void AddRange(Collection& collection, const Sequence& range) {
    for (const auto& item : range)
        collection.insert(collection.end(), item);
}

template <class List, class Transformer>
void SetEach(List& values, Transformer transformer) {
    for (auto& value : values)
        value = transformer(value);
}

/// Pairs up the items of two sequences, up to the end of the shorter one.
template <class First, class Second>
auto IterateWith(const First& first, const Second& second) {
    std::vector<
        std::pair<std::decay_t<decltype(*std::begin(first))>, std::decay_t<decltype(*std::begin(second))>>>
        pairs;
    auto other = std::begin(second);
    for (auto one = std::begin(first); one != std::end(first) && other != std::end(second); ++one, ++other)
        pairs.emplace_back(*one, *other);
    return pairs;
}

}  // namespace quib
