#pragma once

#include "engine/ui/UiComponent.h"

namespace engine {

/// Limits what is on its object and below to its rectangle: outside, nothing can be seen or hit. The
/// rectangle must not be rotated.
class UiMask : public UiComponent {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    BOOST_DESCRIBE_CLASS(UiMask, (UiComponent), (), (), ())
};

}  // namespace engine
