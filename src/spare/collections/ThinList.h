#pragma once

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "core/Engine.h"

namespace quib {

/// A list with direct access to its memory: the first `size` items of `array`. For code that has to pass on
/// an array and a count.
template <class T>
class ThinList {
public:
    std::vector<T> array;  // as long as the capacity
    int size = 0;

    ThinList() = default;
    explicit ThinList(int capacity) {
        Expect(capacity >= 0, "capacity");
        array.resize(capacity);
    }
    template <class Sequence>
        requires requires(const Sequence& items) { std::begin(items); }
    explicit ThinList(const Sequence& collection)
        : array(std::begin(collection), std::end(collection)), size(int(array.size())) {}

    int Capacity() const { return int(array.size()); }
    void SetCapacity(int value) {
        Expect(value >= size, "capacity");
        array.resize(value);
    }
    int Count() const { return size; }

    T& operator[](int index) {
        Expect(index >= 0 && index < size, "index");
        return array[index];
    }
    const T& operator[](int index) const { return const_cast<ThinList&>(*this)[index]; }

    void Add(T item) { Insert(size, std::move(item)); }
    void Insert(int index, T item) {
        Expect(index >= 0 && index <= size, "index");
        if (size == Capacity()) array.resize(std::max({2 * size, 4, size + 1}));
        std::move_backward(array.begin() + index, array.begin() + size, array.begin() + size + 1);
        array[index] = std::move(item);
        ++size;
    }
    void RemoveAt(int index) {
        Expect(index >= 0 && index < size, "index");
        std::move(array.begin() + index + 1, array.begin() + size, array.begin() + index);
        array[--size] = T();
    }
    /// Removes the first equal item. Returns whether there was one.
    bool Remove(const T& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void Clear() {
        std::ranges::fill(array, T());
        size = 0;
    }

    /// -1 if there is none.
    int IndexOf(const T& item) const {
        return FindIndex([&](const T& other) { return other == item; });
    }
    template <class Match>
    int FindIndex(Match match) const {
        const auto found = std::find_if(begin(), end(), match);
        return found == end() ? -1 : int(found - begin());
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }

    /// Copies the items into another array, which must be long enough.
    void CopyTo(std::vector<T>& other, int start = 0) const {
        Expect(start >= 0 && int(other.size()) - start >= size, "start");
        std::copy(begin(), end(), other.begin() + start);
    }

    auto begin() const { return array.begin(); }
    auto end() const { return array.begin() + size; }

private:
    static void Expect(bool isInRange, const char* name) {
        if (!isInRange) throw std::out_of_range(name);
    }
};

}  // namespace quib
