#pragma once

#include "core/Engine.h"
#include "engine/ui/UiImage.h"

namespace quib {

/// Shows the image beside it as far as the bar is full.
class UICanvasBar : public UiComponent {
public:
    float Position() const { return position; }
    void SetPosition(float value);
    void AnimateTo(float target);

    float animationTime = 0.3f;

protected:
    void OnCreated() override;

private:
    void Update();

    float position = 1;
    // Shares of the picture's width: where the bar is empty, and where it is full.
    float start = 0;
    float end = 1;
    Ref<UiRect> edge;  // goes along with what is shown

    BOOST_DESCRIBE_CLASS(UICanvasBar, (UiComponent), (animationTime), (), (start, end, edge))
};

}  // namespace quib
