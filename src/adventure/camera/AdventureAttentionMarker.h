#pragma once

#include <glm/vec3.hpp>

#include "adventure/camera/AdventureCameraMarker.h"

namespace quib {

/// What a dialogue speaks of shines and jumps until its node ends, so that nobody has to look for it. Stands
/// on that thing.
class AdventureAttentionMarker : public AdventureCameraMarker {
public:
    Routine MarkerCoroutine() override;

protected:
    void GiveBack() override;

private:
    Routine Jump();
    void Shine() const;
    void ShowOutline(bool value);

    float larger = 1.9f;  // when it jumps

    RoutineHandle jumping;
    glm::vec3 ownScale{1};

    BOOST_DESCRIBE_CLASS(AdventureAttentionMarker, (AdventureCameraMarker), (), (), (larger))
};

}  // namespace quib
