#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

/// Switches that are linked to each other act as one: they always have the same value.
class ISwitch {
public:
    virtual void Switch(bool value) = 0;

protected:
    virtual ~ISwitch() = default;
};

}  // namespace quib
