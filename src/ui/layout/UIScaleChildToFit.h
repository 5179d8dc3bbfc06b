#pragma once

#include "core/Engine.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Scales a child, with its contents, to the size of this object's rectangle.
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

    Ref<Object> fitChild;         // null: the first child
    FitMode mode = FitMode::Fit;  // fits inside, covers everything, or matches one side
    float alignment = 0.5f;       // 0 to 1: position in the remaining space

    BOOST_DESCRIBE_CLASS(UIScaleChildToFit, (UiComponent), (), (), (fitChild, mode, alignment))
};

}  // namespace quib
