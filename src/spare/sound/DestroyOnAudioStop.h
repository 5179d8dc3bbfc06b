#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// For objects that are there for one sound: ends its object when the output beside it has played.
class DestroyOnAudioStop : public Component {
protected:
    void OnFrame() override;

private:
    BOOST_DESCRIBE_CLASS(DestroyOnAudioStop, (Component), (), (), ())
};

}  // namespace quib
