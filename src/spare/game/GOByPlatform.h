#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Shows one of its objects: the one for the machine on which the game runs.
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
