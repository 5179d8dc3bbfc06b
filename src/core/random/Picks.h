#pragma once

#include <concepts>
#include <stdexcept>
#include <utility>

#include "core/Engine.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

/// All random choices. They draw from the game's one generator, always as often as stated here: otherwise a
/// recorded game would take another course. Effects have random numbers of their own.
namespace quib {

/// One draw. Throws if there is nothing to pick from.
template <class Sequence>
auto& RandomElement(Sequence& sequence, Random& chance) {
    const int count = int(std::distance(std::begin(sequence), std::end(sequence)));
    const int index = chance.Range(0, count);
    if (index >= count) throw std::out_of_range("RandomElement: nothing to pick from");
    return *std::next(std::begin(sequence), index);
}

template <class Sequence>
auto& RandomElement(Sequence& sequence) {
    return RandomElement(sequence, World::Current().random);
}

/// One that passes the test, or null. Gives up after 101 draws, so it may miss a rare one.
template <class Sequence, class Test>
auto* RandomElement(Sequence& sequence, Test test) {
    for (int i = 0; i < 101; ++i)
        if (auto& element = RandomElement(sequence); test(element)) return &element;
    return static_cast<decltype(&RandomElement(sequence))>(nullptr);
}

/// Something that is picked more often the greater its weight.
template <class T>
concept ProbableElement = requires(const T& element) {
    { element.Probability() } -> std::convertible_to<float>;
};

/// One draw. Null if all weights are 0, and in the rare case that the draw is exactly 1.
template <class Sequence>
auto* RandomWeightedElement(Sequence& sequence) {
    static_assert(ProbableElement<std::remove_cvref_t<decltype(*std::begin(sequence))>>);
    float sum = 0;
    for (const auto& element : sequence)
        sum += element.Probability();
    const float target = sum * World::Current().random.Value();
    float passed = 0;
    for (auto& element : sequence) {
        passed += element.Probability();
        if (target < passed) return &element;
    }
    return static_cast<decltype(&*std::begin(sequence))>(nullptr);
}

/// One draw for each element but the last.
template <class List>
void Shuffle(List& list) {
    const int count = int(std::size(list));
    for (int i = 0; i < count - 1; ++i)
        std::swap(list[i], list[World::Current().random.Range(i, count)]);
}

/// 1 or -1.
inline int RandomSign() {
    return World::Current().random.Value() > 0.5f ? 1 : -1;
}

}  // namespace quib
