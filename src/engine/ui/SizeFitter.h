#pragma once

#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiComponent.h"

namespace engine {

/// Gives its own object the size that its text, picture or children prefer.
class SizeFitter : public UiComponent, public SelfLayoutController {
public:
    void SetLayout(int axis) override;

protected:
    void OnEnabled() override;

private:
    bool fitsWidth = true;
    bool fitsHeight = true;

    BOOST_DESCRIBE_CLASS(SizeFitter, (UiComponent), (), (), (fitsWidth, fitsHeight))
};

}  // namespace engine
