#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// The night into which a room fades at its side, seen only on screens that are wider than the room. Stands
/// beside the SpriteRenderer that shows it.
class RoomEdge : public Component {
public:
    static constexpr int order = 11;  // the camera has moved

protected:
    void OnLateFrame() override;

private:
    float softness = 1.5f;  // units of the room over which it fades

    BOOST_DESCRIBE_CLASS(RoomEdge, (Component), (), (), (softness))
};

}  // namespace quib
