#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// For large soft pictures. Hides them on Android, to save performance.
class Clouds : public Component {
protected:
    void OnEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(Clouds, (Component), (), (), ())
};

}  // namespace quib
