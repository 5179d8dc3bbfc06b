#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Scales and moves a picture so that its most important part is as large as possible in this rectangle,
/// whatever the screen. The rest may lie beyond the edges.
class ImportantAreaFitter : public UiComponent {
public:
    void UpdateRect();

protected:
    void OnEnabled() override { UpdateRect(); }
    void OnRectChanged() override { UpdateRect(); }

private:
    Ref<Object> container;  // is scaled and moved
    Ref<Object> important;  // lies in it

    BOOST_DESCRIBE_CLASS(ImportantAreaFitter, (UiComponent), (), (), (container, important))
};

}  // namespace quib
