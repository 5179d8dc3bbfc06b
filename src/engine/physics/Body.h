#pragma once

#include "engine/objects/Component.h"

namespace engine {

/// Turns all colliders on its object and below it into one moving thing. Overlaps only begin and end if one
/// of the two colliders has a body; those without one are parts of the place.
class Body : public Component {
public:
    static constexpr int order = -10;  // before the colliders, which look for it

    /// If not, its colliders are nowhere: nothing finds them, and their overlaps have ended.
    bool IsSimulated() const { return isSimulated && IsActiveAndEnabled(); }
    void SetSimulated(bool value);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool isSimulated = true;

    BOOST_DESCRIBE_CLASS(Body, (Component), (), (), (isSimulated))
};

}  // namespace engine
