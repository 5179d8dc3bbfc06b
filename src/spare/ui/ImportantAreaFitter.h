#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Scales and moves a picture so that its most important part fills this rectangle as well as possible, on
/// any screen. The rest may be cropped.
class ImportantAreaFitter : public UiComponent {
public:
    void UpdateRect();

protected:
    void OnEnabled() override { UpdateRect(); }
    void OnRectChanged() override { UpdateRect(); }

private:
    Ref<Object> container;  // the picture to scale and move
    Ref<Object> important;  // a child that marks the important part

    BOOST_DESCRIBE_CLASS(ImportantAreaFitter, (UiComponent), (), (), (container, important))
};

}  // namespace quib
