#pragma once

#include "core/Engine.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiGraphic.h"

namespace quib {

/// An invisible area around its parent, so that fingers hit small controls more easily.
class ExpandHitArea : public UiGraphic, public LayoutIgnorer {
public:
    bool IgnoresLayout() const override { return true; }

protected:
    void OnCreated() override;

private:
    glm::vec2 expandParentHitArea{0};  // additional width and height

    BOOST_DESCRIBE_CLASS(ExpandHitArea, (UiGraphic), (), (), (expandParentHitArea))
};

}  // namespace quib
