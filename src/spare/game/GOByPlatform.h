#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Activates only the object for the current platform.
class GOByPlatform : public Component {
protected:
    void OnEnabled() override;

private:
    Object* Choose() const;

    Ref<Object> pc;
    Ref<Object> mobile;
    Ref<Object> xbox;
    Ref<Object> nswitch;

    BOOST_DESCRIBE_CLASS(GOByPlatform, (Component), (), (), (pc, mobile, xbox, nswitch))
};

}  // namespace quib
