#pragma once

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

private:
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
