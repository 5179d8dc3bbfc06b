#pragma once

#include "adventure/camera/AdventureDialogueMarker.h"

namespace quib {

/// Moves an object here, or each of its children.
class AdventureObjectPositionMarker : public AdventureDialogueMarker {
public:
    Routine MarkerCoroutine() override;

private:
    Ref<Object> objectToPosition;
    bool moveChildren = false;

    BOOST_DESCRIBE_CLASS(AdventureObjectPositionMarker, (AdventureDialogueMarker), (), (),
                         (objectToPosition, moveChildren))
};

}  // namespace quib
