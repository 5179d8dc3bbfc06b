#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class SortingGroup;
class SpriteRenderer;
}  // namespace engine

namespace quib {

/// Gives all pictures below it their order: what stands lower is nearer, and lies in front. Once, when it is
/// enabled; what moves has an AdventureDynamicSorted. Pictures on another layer than 0 stay as they are.
class AdventureSortingGroup : public Component {
public:
    static constexpr int OrderPerUnit = 500;

    void Sort();
    /// Sorts it by the reference, or by its own place if that is none.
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
