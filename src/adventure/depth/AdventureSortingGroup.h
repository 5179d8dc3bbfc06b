#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class SortingGroup;
class SpriteRenderer;
}  // namespace engine

namespace quib {

/// Sorts all pictures below it: whatever stands lower is in front. Sorts only once, when enabled; moving
/// objects need an AdventureDynamicSorted. Only sorting layer 0 is touched.
class AdventureSortingGroup : public Component {
public:
    static constexpr int OrderPerUnit = 500;

    void Sort();
    /// Sorts by the position of the reference, or by its own if that is null.
    void Sort(SpriteRenderer& sprite, const Object* sortingReference, int orderOffset) const;
    void Sort(SortingGroup& group, const Object* sortingReference, int orderOffset) const;
    int GetSortingOrder(const Object& target, const Object* sortingReference) const;

protected:
    void OnEnabled() override { Sort(); }

private:
    template <class T>
    void SortByReference(T& sorted) const;
    template <class T>
    void SetOrder(T& sorted, const Object* sortingReference, int orderOffset) const;

    BOOST_DESCRIBE_CLASS(AdventureSortingGroup, (Component), (), (), ())
};

}  // namespace quib
