#pragma once

#include "core/Engine.h"
#include "engine/ui/UiImage.h"
#include "tween/Easing.h"

namespace quib {

/// Shows as much of the image on its object as the bar is full.
class UICanvasBar : public UiComponent {
public:
    float Position() const { return position; }
    void SetPosition(float value);
    void AnimateTo(float target);

    float animationTime = 0.3f;
    EasingType animationEasing = EasingType::Circular;
    EasingDirection animationEasingDir = EasingDirection::InOut;

protected:
    void OnCreated() override;

private:
    void Update();

    float position = 1;
    // Where the bar is empty, and where it is full, as shares of the image's width.
    float start = 0;
    float end = 1;
    Ref<UiRect> edge;  // moves along with the end of the visible part

    BOOST_DESCRIBE_CLASS(UICanvasBar, (UiComponent), (animationTime, animationEasing, animationEasingDir), (),
                         (start, end, edge))
};

}  // namespace quib
