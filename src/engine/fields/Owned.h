/*
 * Holds values whose class is known only at run time, and opens them to visitors. Owned keeps a
 * pointer to the base together with a function that copies the actual class. VisitValue wraps it
 * in an OwnedFieldOf, through which a visitor can learn the class, reach the value or replace it
 * by a class's name.
 */
#pragma once

#include <concepts>
#include <type_traits>
#include <utility>

#include "engine/fields/DescribedClass.h"

namespace engine {

/// A value, or none, whose class is chosen by data among those registered for `Base`. It belongs to its
/// field: copying the field copies the value.
///
///     std::vector<Owned<Requirement>> requirements;
///
///     class HasKey : public Requirement { ... };
///     REGISTER_VALUE(HasKey, Requirement)             // in its .cpp, which includes Describe.h
///
///     "requirements": [{"class": "HasKey", "door": 3}]
template <class Base>
class Owned {
public:
    Owned() = default;
    Owned(std::nullptr_t) {}

    // Here the exact class is still known, so its copy function is kept along with the value.
    template <class T>
        requires std::derived_from<T, Base>
    Owned(T value) : value(new T(std::move(value))), copy(&CopyValue<T, Base>) {}

    Owned(const Owned& other)
        : value(other.value ? static_cast<Base*>(other.copy(other.value)) : nullptr), copy(other.copy) {}
    // The source is left empty. Its copy function stays but is called only when there is a value.
    Owned(Owned&& other) noexcept : value(std::exchange(other.value, nullptr)), copy(other.copy) {}
    // Taking the parameter by value serves copying and moving alike. The old value goes with it
    // when it is destroyed.
    Owned& operator=(Owned other) noexcept {
        std::swap(value, other.value);
        std::swap(copy, other.copy);
        return *this;
    }
    ~Owned() {
        static_assert(std::has_virtual_destructor_v<Base>);
        delete value;
    }

    Base* Get() { return value; }
    const Base* Get() const { return value; }
    // Goes through operator*, so an empty one throws here, too.
    Base* operator->() { return &**this; }
    const Base* operator->() const { return &**this; }
    Base& operator*() {
        if (!value) ThrowEmptyRef(__PRETTY_FUNCTION__);
        return *value;
    }
    const Base& operator*() const { return *const_cast<Owned&>(*this); }
    explicit operator bool() const { return value; }

private:
    template <class>
    friend class OwnedFieldOf;

    Base* value = nullptr;
    void* (*copy)(const void*) = nullptr;
};

template <class Base>
class OwnedFieldOf final : public OwnedField {
public:
    explicit OwnedFieldOf(Owned<Base>& field) : field(field) {}

    const DescribedClass* Class() const override {
        // The base has a virtual destructor, so typeid gives the class of the object itself.
        // ClassOf throws if that isn't registered.
        return field ? &ClassOf(typeid(Base), typeid(*field)) : nullptr;
    }
    void* Value() override { return field.value; }
    std::string ClassNames() const override { return ClassNamesOf(typeid(Base)); }
    bool Make(std::string_view className) override {
        const DescribedClass* description = FindClass(typeid(Base), className);
        // An unknown or abstract class returns before Clear, so the old value survives.
        if (!description || !description->create) return false;
        Clear();
        // The void pointer came from a pointer to the base and has to be cast back to just that.
        field.value = static_cast<Base*>(description->create());
        field.copy = description->copy;
        return true;
    }
    void Clear() override { field = nullptr; }

private:
    Owned<Base>& field;
};

template <class Base>
void VisitValue(Owned<Base>& value, FieldVisitor& visitor) {
    OwnedFieldOf<Base> field(value);
    visitor.Visit(field);
}

}  // namespace engine
