#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Destroys its object when the output beside it has finished playing.
class DestroyOnAudioStop : public Component {
protected:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(DestroyOnAudioStop, (Component), (), (), ())
};

}  // namespace quib
