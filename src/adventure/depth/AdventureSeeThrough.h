#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Makes a character a little transparent while it stands before the player's, so that the player always sees
/// the latter. Stands beside its renderer; both characters are taken to be of the same size.
class AdventureSeeThrough : public Component {
protected:
    void OnFrame() override;

private:
    bool HidesPlayer() const;

    float coveringAlpha = 0.45f;  // while a character is behind it
    float fadeSeconds = 0.2f;

    BOOST_DESCRIBE_CLASS(AdventureSeeThrough, (Component), (), (), (coveringAlpha, fadeSeconds))
};

}  // namespace quib
