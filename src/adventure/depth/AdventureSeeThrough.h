#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Whoever stands before the player's character becomes a little transparent, so that the player always sees
/// whom he leads. Stands beside the renderer of somebody who is as large.
class AdventureSeeThrough : public Component {
protected:
    void OnFrame() override;

private:
    bool HidesPlayer() const;

    float coveringAlpha = 0.45f;  // while somebody is behind it
    float fadeSeconds = 0.2f;

    BOOST_DESCRIBE_CLASS(AdventureSeeThrough, (Component), (), (), (coveringAlpha, fadeSeconds))
};

}  // namespace quib
