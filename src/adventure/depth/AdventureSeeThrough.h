#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Makes a character slightly transparent while it stands in front of the player's, so that the player's
/// stays visible. Attach it beside the renderer. Assumes that both characters are of the same size.
class AdventureSeeThrough : public Component {
protected:
    void OnFrame() override;

private:
    bool HidesPlayer() const;

    float coveringAlpha = 0.45f;  // alpha while it hides the player's character
    float fadeSeconds = 0.2f;

    BOOST_DESCRIBE_CLASS(AdventureSeeThrough, (Component), (), (), (coveringAlpha, fadeSeconds))
};

}  // namespace quib
