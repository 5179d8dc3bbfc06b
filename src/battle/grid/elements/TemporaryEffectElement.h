#pragma once

#include "battle/grid/field/CellElement.h"

namespace quib {

/// Disappears after a while: flames that sweep over the field.
class TemporaryEffectElement : public CellElement {
public:
    float timeBeforeDestroy = 1;  // seconds

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    float timestamp = 0;  // seconds since it was enabled

    BOOST_DESCRIBE_CLASS(TemporaryEffectElement, (CellElement), (timeBeforeDestroy), (), ())
};

}  // namespace quib
