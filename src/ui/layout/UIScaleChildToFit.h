#pragma once

#include "core/Engine.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Scales a child of its object, with all that lies in it, to the size of its own rectangle.
class UIScaleChildToFit : public UiComponent, public LayoutController {
public:
    enum class FitMode { Fit, Fill, Width, Height };
    BOOST_DESCRIBE_NESTED_ENUM(FitMode, Fit, Fill, Width, Height)

    void SetLayout(int axis) override;

protected:
    void OnEnabled() override;
    void OnRectChanged() override;

private:
    void FitAlong(int axis, UiRect& child, float scale) const;

    Ref<Object> fitChild;         // none: the first one
    FitMode mode = FitMode::Fit;  // the whole of it is seen, or no gap beside it, or only one side counts
    float alignment = 0.5f;       // 0 to 1: where it lies in the room that is left over

    BOOST_DESCRIBE_CLASS(UIScaleChildToFit, (UiComponent), (), (), (fitChild, mode, alignment))
};

}  // namespace quib
