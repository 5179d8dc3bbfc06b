#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class CanvasGroup;
class UiImage;
}  // namespace engine

namespace quib {

/// Shows that a finger or key is being held to skip something: the screen gets darker, and in its middle a
/// sign fills up. A short press shows nothing of it.
class HoldSkipEffect : public UiComponent {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void OnSkipHoldBegin(float holdDuration);
    void OnSkipHoldEnd(bool success);

    Ref<CanvasGroup> shown;
    Ref<UiImage> fill;
    float delay = 0.3f;  // in seconds

    double since = 0;
    float duration = 0;  // 0: nothing is held

    BOOST_DESCRIBE_CLASS(HoldSkipEffect, (UiComponent), (), (), (shown, fill, delay))
};

}  // namespace quib
