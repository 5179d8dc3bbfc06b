#pragma once

#include "engine/ui/UiComponent.h"

namespace engine {

/// Fades a part of the UI, and says whether it can be used. Objects below several groups follow all of them.
class CanvasGroup : public UiComponent {
public:
    float Alpha() const { return alpha; }
    void SetAlpha(float value) { alpha = value; }
    /// Whether controls below can be used. They keep their usual look either way.
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool value);
    /// Whether objects below catch pointers, even while they can't be used or seen. If not, pointers go
    /// through them.
    void SetBlocksPointers(bool value);
    /// Whether objects below ignore the groups above this one.
    bool IgnoresParents() const { return ignoresParents; }
    void SetIgnoresParents(bool value);

    /// What all groups on an object and above it say together.
    struct Sum {
        float alpha = 1;
        bool isInteractable = true;
        bool blocksPointers = true;
    };
    static Sum Over(const Object& object);

    /// Updates the look of all controls on the object and below.
    static void UpdateControls(const Object& object);

protected:
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }

private:
    void Changed();  // for everything except the alpha

    float alpha = 1;
    bool interactable = true;
    bool blocksPointers = true;
    bool ignoresParents = false;

    BOOST_DESCRIBE_CLASS(CanvasGroup, (UiComponent), (), (),
                         (alpha, interactable, blocksPointers, ignoresParents))
};

}  // namespace engine
