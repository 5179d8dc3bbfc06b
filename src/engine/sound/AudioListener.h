#pragma once

#include "engine/objects/Component.h"

namespace engine {

/// The player's ears. While it is disabled nothing is heard, though all sounds go on.
class AudioListener : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    BOOST_DESCRIBE_CLASS(AudioListener, (Component), (), (), ())
};

}  // namespace engine
