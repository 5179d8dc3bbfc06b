#pragma once

#include "engine/objects/Component.h"

namespace engine {

/// Makes one moving thing of all colliders on its object and below it. Only with one of these do overlaps
/// begin and end; colliders without a body are parts of the place.
class Body : public Component {
public:
    static constexpr int order = -10;  // colliders look for it

    /// While it isn't, its colliders are nowhere: nothing finds them, and their overlaps have ended.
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
