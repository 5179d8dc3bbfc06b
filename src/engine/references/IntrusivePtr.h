#pragma once

#include <utility>

namespace engine {

/// Keeps the memory of a reference-counted object, but not its life: a held component may have been
/// destroyed.
template <class T>
class IntrusivePtr {
public:
    IntrusivePtr() = default;
    IntrusivePtr(T* target) : target(target) {
        if (target) target->Hold();
    }
    IntrusivePtr(const IntrusivePtr& other) : IntrusivePtr(other.target) {}
    IntrusivePtr(IntrusivePtr&& other) noexcept : target(std::exchange(other.target, nullptr)) {}
    IntrusivePtr& operator=(IntrusivePtr other) noexcept {
        std::swap(target, other.target);
        return *this;
    }
    ~IntrusivePtr() {
        if (target) target->Release();
    }

    T* Get() const { return target; }
    T* operator->() const { return target; }
    T& operator*() const { return *target; }
    operator T*() const { return target; }

private:
    T* target = nullptr;
};

}  // namespace engine
