#pragma once

#include "adventure/camera/AdventureDialogueMarker.h"

namespace quib {

/// Puts an object here, or each thing in it.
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
