#pragma once

#include "engine/ui/UiComponent.h"

namespace engine {

/// Whatever lies on its object and below is shown, and can be hit, within its rectangle only. The rectangle
/// must be upright.
class UiMask : public UiComponent {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    BOOST_DESCRIBE_CLASS(UiMask, (UiComponent), (), (), ())
};

}  // namespace engine
