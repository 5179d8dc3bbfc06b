#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class CanvasGroup;
class UiImage;
}  // namespace engine

namespace quib {

/// Shows that a finger or key is held to skip something: darkens the screen and fills up a symbol in the
/// middle. Short presses don't show it.
class HoldSkipEffect : public UiComponent {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void OnSkipHoldBegin(float holdDuration);
    void OnSkipHoldEnd(bool success);

    Ref<CanvasGroup> shown;
    Ref<UiImage> fill;
    float delay = 0.3f;  // seconds before it appears

    double since = 0;
    float duration = 0;  // 0: nothing is held

    BOOST_DESCRIBE_CLASS(HoldSkipEffect, (UiComponent), (), (), (shown, fill, delay))
};

}  // namespace quib
