#pragma once

#include <cstddef>
#include <utility>
#include <vector>

#include "core/Engine.h"

namespace quib {

/// A collection for the length of a scope. It reuses the memory of earlier ones of the same type, so what
/// runs in every frame or turn allocates nothing once the game is warm. See PooledList.
template <class Collection>
class Pooled : public Collection {
public:
    Pooled() : Collection(Take()) {}
    Pooled(Pooled&&) noexcept = default;
    Pooled& operator=(Pooled&& other) noexcept {
        std::swap(static_cast<Collection&>(*this), static_cast<Collection&>(other));
        return *this;
    }
    ~Pooled() { GiveBack(std::move(*this)); }

    /// Takes the smallest memory that holds this many items, and leaves larger ones to others.
    static Pooled Get(size_t capacity) {
        auto place = pool.begin();
        while (place != pool.end() && place->capacity() < capacity)
            ++place;
        Collection fitting;
        if (place == pool.end()) {
            fitting.reserve(capacity);
        } else {
            fitting = std::move(*place);
            pool.erase(place);
        }
        return Pooled(std::move(fitting));
    }

private:
    explicit Pooled(Collection collection) : Collection(std::move(collection)) {}

    static Collection Take() {
        if (pool.empty()) return {};
        Collection largest = std::move(pool.back());
        pool.pop_back();
        return largest;
    }

    static void GiveBack(Collection used) {
        used.clear();
        if (used.capacity() == 0) return;  // moved from, or never filled
        auto place = pool.end();
        while (place != pool.begin() && place[-1].capacity() > used.capacity())
            --place;
        pool.insert(place, std::move(used));
    }

    static inline std::vector<Collection> pool;  // empty ones, the largest last
};

}  // namespace quib
