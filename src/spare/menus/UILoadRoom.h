#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace quib {

class RoomAsset;

/// Loads a room when its object is clicked.
class UILoadRoom : public Component, public PointerClickHandler {
public:
    void OnPointerClick(const PointerEvent& event) override;

private:
    Ref<RoomAsset> room;

    BOOST_DESCRIBE_CLASS(UILoadRoom, (Component), (), (), (room))
};

}  // namespace quib
