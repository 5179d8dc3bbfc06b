#pragma once

#include <glm/vec3.hpp>

#include "adventure/camera/AdventureCameraMarker.h"

namespace quib {

/// Makes the thing that a dialogue is about shine and jump until its node ends, so that it is easy to find.
/// Stands on that thing.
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
