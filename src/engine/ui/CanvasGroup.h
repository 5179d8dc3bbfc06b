#pragma once

#include "engine/ui/UiComponent.h"

namespace engine {

/// Fades a part of the UI, and says whether it can be used. What lies below several groups follows all of
/// them.
class CanvasGroup : public UiComponent {
public:
    float Alpha() const { return alpha; }
    void SetAlpha(float value) { alpha = value; }
    /// Controls below can be used. If not, they look so.
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool value);
    /// What lies below it catches pointers, even while it can't be used or seen. If not, they go through:
    /// then it is on its way out, and its controls needn't look disabled any more.
    void SetBlocksPointers(bool value);
    /// Groups above it don't count for what lies below.
    bool IgnoresParents() const { return ignoresParents; }
    void SetIgnoresParents(bool value);

    /// What all groups of an object and above it say together.
    struct Sum {
        float alpha = 1;
        bool isInteractable = true;
        bool blocksPointers = true;
    };
    static Sum Over(const Object& object);

    /// Shows the state of all controls below again.
    static void UpdateControls(const Object& object);

protected:
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }

private:
    void Changed();  // in more than its alpha

    float alpha = 1;
    bool interactable = true;
    bool blocksPointers = true;
    bool ignoresParents = false;

    BOOST_DESCRIBE_CLASS(CanvasGroup, (UiComponent), (), (),
                         (alpha, interactable, blocksPointers, ignoresParents))
};

}  // namespace engine
